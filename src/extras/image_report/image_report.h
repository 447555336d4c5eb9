// Tells the log, when the game's own image has been loaded, what it holds where the program had to assume something.
#pragma once

namespace extras {

/// Writes [BOOT] lines about whatever is not as assumed, and with the setting `debug_logs` also what each state of the
/// game does. An image without the game's own code, such as the sample's, is passed over.
void report_image();

}  // namespace extras
