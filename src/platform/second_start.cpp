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

/// Does something with a new socket and the address for the name.
template <class Function>
int open_socket(const std::string& name, Function use) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    const size_t length = std::min(name.size(), sizeof(address.sun_path) - 1);
    std::copy_n(name.begin(), length, address.sun_path + 1);  // behind a zero: this is no file
    const int socket = ::socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    use(socket, reinterpret_cast<const sockaddr*>(&address),
        static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + length));
    return socket;
}

}  // namespace

void await_second_start(const std::string& name, void (*function)()) {
    bool is_ready = false;
    const int socket = open_socket(name, [&is_ready](int own, const sockaddr* address, socklen_t size) {
        is_ready = bind(own, address, size) == 0;
    });
    if (!is_ready) {
        close(socket);
        return;
    }
    std::thread([socket, function] {
        for (char call; recv(socket, &call, sizeof(call), 0) >= 0;)
            function();
    }).detach();
}

void tell_first_start(const std::string& name) {
    close(open_socket(name, [](int socket, const sockaddr* address, socklen_t size) {
        sendto(socket, "", 1, MSG_DONTWAIT, address, size);
    }));
}

}  // namespace platform
