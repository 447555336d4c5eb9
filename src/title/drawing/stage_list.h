// Keeps which texture transform each of the four texture stages of a model part has.
#pragma once

#include "guest/guest.h"

namespace title {

struct TexCoordLayer;

struct StageList {
    static constexpr u32 stage_limit = 4;

    /// What a part's vertices hold besides their position. The highest of the first four bits counts.
    enum Format : u32 {
        texture_coordinates = 0x1,
        texture_coordinates_2 = 0x2,
        texture_coordinates_3 = 0x4,
        texture_coordinates_4 = 0x8,
        normals = 0x10,
        bone_weights = 0x20000,
        morph_targets = 0x40000,
        colours = 0x100000,
    };

    u32 format;
    u32 count;  // one more than the highest stage that was set
    Ptr<TexCoordLayer> stages[stage_limit];
};
static_assert(sizeof(StageList) == 24);

/// Makes an empty list; null when there is no memory.
Ptr<StageList> stage_list_create(u32 format);

/// Gives one of the stages its transform; stages that do not exist are ignored.
void stage_list_set_stage(Ptr<StageList> list, u32 stage, Ptr<TexCoordLayer> transform);

}  // namespace title
