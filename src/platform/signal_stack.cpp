// Gives threads their signal stacks.
#include "platform/signal_stack.h"

#include <csignal>
#include <cstddef>
#include <memory>

namespace platform {

namespace {

struct SignalStack {
    static constexpr std::size_t size = 256 << 10;

    std::unique_ptr<char[]> memory{new char[size]};

    SignalStack() { use({memory.get(), 0, size}); }
    // Members are destroyed after this body, so the thread gives the memory up before it is freed.
    ~SignalStack() { use({nullptr, SS_DISABLE, 0}); }

    static void use(const stack_t& stack) { sigaltstack(&stack, nullptr); }
};

}  // namespace

void use_signal_stack() {
    // Built at a thread's first call; its later calls find it in place.
    thread_local const SignalStack stack;
}

}  // namespace platform
