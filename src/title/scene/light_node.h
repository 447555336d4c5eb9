// Creates the lights of a scene and chooses for every model the few that light it.
#pragma once

#include "guest/guest.h"
#include "title/drawing/render_light.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

/// Scene frame that holds a light.
struct LightNode : SceneFrame {
    Ptr<LightRecord> light;  // the renderer's record; owned
    LightParams params;
    u32 mask;  // models whose excluded_lights shares a bit with it are not lit; 2 for the lights of effects
    u8 unknown_268[4];
};
static_assert(sizeof(LightNode) == 272);

/// 1004 entries; that shine where the scene is being drawn.
inline constexpr Ptr<Ptr<LightNode>> active_lights{0x3714E0};

inline constexpr Ptr<u32> active_light_count{0x372490};

/// Creates a light as a scene frame with its renderer light record and nine parameter words.
inline constexpr Original<Ptr<LightNode>(Ptr<char> name, const LightParams& params)> light_node_create{0x0017C900};

/// Replaces the nine parameter words of a light and of its renderer record.
inline constexpr Original<void(Ptr<LightNode> light, const LightParams& params)> light_node_set_params{0x0017C940};

/// Destroy callback: switches the light's renderer record off and frees it.
inline constexpr Original<void(Ptr<LightNode> light)> light_node_destroy{0x0017C970};

/// Adds the lights linked to a frame to the active list and requests the shadows of its shadow lights; returns how many
/// lights it added.
inline constexpr Original<u32(Ptr<SceneFrame> frame)> light_node_push_linked{0x0017C990};

/// Takes the last lights off the active list again.
inline constexpr Original<void(u32 count)> light_node_pop{0x0017CA00};

/// Chooses the at most nine active lights that matter most for a model, writes them to the array and returns their
/// number.
inline constexpr Original<u32(Ptr<SceneFrame> model, const Mat4& world, u32 mask, Ptr<Ptr<LightNode>> chosen)>
    light_node_choose{0x0017CA20};

/// Resets the draw state and switches on the renderer lights of an array, each at its frame's place.
inline constexpr Original<void(Ptr<Ptr<LightNode>> lights, u32 count)> light_node_enable_chosen{0x0017CD50};

/// Empties the list of active lights at the start of a frame.
inline constexpr Original<void()> light_node_clear_active{0x0017CDB0};

/// Sets the mask of models that the light does not shine on.
inline constexpr Original<void(Ptr<LightNode> light, u32 mask)> light_node_set_exclusion_mask{0x0017CDC0};

/// Registers the light node type on the first call.
void light_node_register();

}  // namespace title
