// A place where signals can be handled whatever the thread's own stack is like.
#pragma once

namespace platform {

/// Lets the calling thread handle signals on a stack of their own, until it ends. To be called once or more often.
void use_signal_stack();

}  // namespace platform
