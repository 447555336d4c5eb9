// Functions and globals of the title that the sample uses. Their names are those of the C++ sources, which explain
// them; the linker knows their addresses. Whoever needs another one adds its declaration here.
#pragma once

#include "types.h"

typedef struct {
    f32 x, y, z;
} Vec3;

// src/title/core/vectors.h
f64 vec3_length(const Vec3* v);
void vec3_cross(Vec3* out, const Vec3* a, const Vec3* b);

// src/title/hud/timed_icon.h
extern struct {
    u8 visible, further_members[0x57];
    u8 pinned;
} timed_icon;

void timed_icon_spend(f32 step);
void timed_icon_set_callback(void (*restart)(void));
f64 timed_icon_target_level(void);
void timed_icon_restart(void);

// src/title/models/box_triangle_overlap.h
// Some functions take arguments in registers, as their C++ side says: GUEST_REGISTERS(..., ESI, EAX).
static inline u8 box_triangle_overlap_plane(const Vec3* normal, const Vec3* half_extents, f32 offset) {
    u8 result;
    __asm__ volatile("push %[offset]; call box_triangle_overlap_plane; add $4, %%esp"
                     : "=a"(result)
                     : "S"(normal), "a"(half_extents), [offset] "r"(offset)
                     : "ecx", "edx", "cc", "memory");
    return result;
}
