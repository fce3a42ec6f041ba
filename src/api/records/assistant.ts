/** The one-to-one chat between a business user and the assistant. */

export interface KioAction {
  url: string;
  label: string;
}

export interface KioMessage {
  /** Negative while the user's own message is being sent. */
  id: number;
  /** "user" for the user's own messages; any other value marks the assistant's. */
  sender: string;
  text: string;
  html: string;
  /** Links offered under an answer. */
  actions: KioAction[];
  created_at: string;
}

export interface KioChat {
  /** Oldest first. */
  messages: KioMessage[];
  suggestions: string[];
  has_more?: boolean;
}

/** The stored own message and the assistant's reply, in order. */
export interface KioReply {
  messages: KioMessage[];
}

export interface AssistantOperations {
  kioMessages(before?: number): Promise<KioChat>;
  kioAsk(message: string): Promise<KioReply>;
  kioClear(): Promise<void>;
}
