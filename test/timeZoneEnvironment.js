const { TestEnvironment } = require('jest-environment-node');

/**
 * Lets a test file say in which time zone the machine is. Tests see only a copy of `process.env`; the clock follows
 * the real one, which is within reach here.
 */
module.exports = class TimeZoneEnvironment extends TestEnvironment {
  ownZone = process.env.TZ;

  async setup() {
    await super.setup();
    this.global.setTimeZone = (zone) => {
      process.env.TZ = zone;
    };
  }

  async teardown() {
    if (this.ownZone === undefined) delete process.env.TZ;
    else process.env.TZ = this.ownZone;
    await super.teardown();
  }
};
