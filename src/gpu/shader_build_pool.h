// Background threads that build shaders and pipelines, what a frame waits for first.
#pragma once

#include <functional>

namespace gpu::cache {

using Task = std::function<void()>;

/// For what is needed now. Tasks begin in the order in which they were posted.
void post(Task task);

/// For what may be needed later: begins only when nothing else waits.
void post_low(Task task);

/// Drops the tasks that have not begun and waits for the others, so that what they use can be destroyed. The next post
/// starts the threads again.
void stop_building();

}  // namespace gpu::cache
