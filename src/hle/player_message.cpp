// Shows messages through the desktop.
#include "hle/player_message.h"

#include "platform/message_box.h"

namespace hle {

void tell_player(const std::string& message) {
    platform::show_message("Velkin Run", message.c_str());
}

}  // namespace hle
