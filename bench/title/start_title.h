// Starts the title for a benchmark, which may do so any number of times.
#pragma once

#include <benchmark/benchmark.h>

#include "support/sample_title.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

inline void start_title() {
    using namespace title;
    start_guest();
    end_title();
    start_sample_title();
    start_title_heap(32 << 20, 5000);
    node_type_start_module();
    *frame_stamp = 1;
}
