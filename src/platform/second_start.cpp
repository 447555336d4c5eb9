// A socket with a name that vanishes with the program. Whatever arrives there is a call.
#include "platform/second_start.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <cstddef>
#include <thread>

namespace platform {
namespace {

struct Address {
    sockaddr_un name{};
    socklen_t size = 0;
    const sockaddr* get() const { return reinterpret_cast<const sockaddr*>(&name); }
};

// A name of six letters gives 2 + 1 + 6 = 9 bytes. The size has to be exact, since zeros behind
// such a name would count as part of it. Names over 107 bytes are cut, on both sides alike.
Address address_of(const std::string& name) {
    Address address{.name = {.sun_family = AF_UNIX, .sun_path = {}}};
    const size_t length = std::min(name.size(), sizeof(address.name.sun_path) - 1);
    std::copy_n(name.begin(), length, address.name.sun_path + 1);  // behind a zero: this is no file
    address.size = static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + length);
    return address;
}

int open_socket() {
    // Without SOCK_CLOEXEC, a program executed from this one could keep the name taken.
    return socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
}

}  // namespace

void await_second_start(const std::string& name, void (*function)()) {
    const int calls = open_socket();
    const Address address = address_of(name);
    // Fails while another program holds the name, so a later one does not listen.
    if (bind(calls, address.get(), address.size) != 0) {
        close(calls);
        return;
    }
    std::thread([calls, function] {
        for (char call; recv(calls, &call, sizeof(call), 0) >= 0;) {
            function();
        }
    }).detach();
}

void tell_first_start(const std::string& name) {
    const int call = open_socket();
    const Address address = address_of(name);
    // Does not wait: with nobody there, or a full queue, the call is lost.
    sendto(call, "", 1, MSG_DONTWAIT, address.get(), address.size);
    close(call);
}

}  // namespace platform
