// Functions of the title that the sample calls. Their names are those of the C++ sources, where they are explained;
// the linker finds their addresses. Whoever needs another one adds its declaration here.
#pragma once

#include "types.h"

typedef struct {
    f32 x, y, z;
} Vec3;

// timed_icon.h
extern struct {
    u8 visible, unused[0x57];
    u8 pinned;
} timed_icon;

void timed_icon_spend(f32 step);
void timed_icon_set_callback(void (*restart)(void));
f64 timed_icon_target_level(void);
void timed_icon_restart(void);

// box_triangle_overlap.h. Some functions take arguments in registers that C cannot name.
static inline u8 box_triangle_overlap_plane(const Vec3* normal, const Vec3* half_extents, f32 offset) {
    u32 result;
    __asm__ volatile("push %[offset]\n\tcall box_triangle_overlap_plane\n\tadd $4, %%esp"
                     : "=a"(result)
                     : "S"(normal), "a"(half_extents), [offset] "r"(*(u32*)&offset)
                     : "ecx", "edx", "cc", "memory", "st");
    return result;
}
