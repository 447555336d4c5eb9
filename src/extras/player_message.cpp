// Shows messages through the desktop.
#include "platform/message_box.h"
#include "title/system/extras.h"

namespace title {

void tell_player(const std::string& message) {
    platform::show_message("Velkin Run", message.c_str());
}

}  // namespace title
