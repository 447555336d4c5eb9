// Functions of the title: written in C++, called from here by their names, and calling back.
#include "checks.h"
#include "title_functions.h"

static int bites;

static void take_a_bite(void) {
    timed_icon_spend(0.25f);
    if (++bites < 3) {
        timed_icon_restart();  // C++ has called this function, which calls C++ again
    }
}

void check_functions(void) {
    const Vec3 right = {2, 0, 0}, up = {0, 3, 0};
    Vec3 back;
    vec3_cross(&back, &right, &up);
    CHECK(vec3_length(&back) == 6);

    const Vec3 half_extents = {1, 2, 3};
    CHECK(box_triangle_overlap_plane(&up, &half_extents, -5));
    CHECK(!box_triangle_overlap_plane(&up, &half_extents, -7));

    timed_icon.pinned = 1;
    timed_icon_set_callback(take_a_bite);
    timed_icon_restart();
    CHECK(bites == 3);
    CHECK(timed_icon_target_level() == 0.75);
}
