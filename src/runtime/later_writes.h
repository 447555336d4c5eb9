// Writes files while the game goes on: a disk can take longer than a picture may.
#pragma once

#include <functional>

namespace runtime {

/// Has a thread of its own call a function that writes files, or looks whether others have, after all those that it was
/// given before.
void write_later(std::function<void()> write);

/// Waits until all of them have returned. They must not do so themselves.
void finish_writing();

}  // namespace runtime
