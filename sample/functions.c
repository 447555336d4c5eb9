// Functions of the title: written in C++, called by their names, and calling back.
#include "checks.h"
#include "title_functions.h"

static int refills;

static void take_a_bite(void) {
    ++refills;
    timed_icon_spend(0.25f);
    if (refills < 3) {
        timed_icon_restart();  // C++ called this function, which now calls C++ again
    }
}

void check_functions(void) {
    timed_icon.pinned = 1;
    timed_icon_set_callback(take_a_bite);
    timed_icon_restart();
    CHECK(refills == 3);
    CHECK(timed_icon_target_level() == 0.75);

    const Vec3 up = {0, 1, 0}, half_extents = {1, 2, 3};
    CHECK(box_triangle_overlap_plane(&up, &half_extents, -1.5f));
    CHECK(!box_triangle_overlap_plane(&up, &half_extents, -2.5f));
}
