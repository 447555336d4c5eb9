// Creates the lights of a scene and chooses for every model the few that light it.
#pragma once

#include "guest/guest.h"
#include "title/drawing/render_light.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"
#include "title/system/released.h"

namespace title {

/// Scene frame that holds a light.
struct LightNode : SceneFrame {
    Ptr<LightRecord> light;  // the renderer's record; owned
    LightParams params;
    u32 mask;  // models whose excluded_lights shares a bit with it are not lit; 2 for the lights of effects
    u8 unknown_268[4];
};
static_assert(sizeof(LightNode) == 272);

/// Registers the lights' node type on the first call.
void light_node_register();

/// Makes a light, which shines on the frames that are linked to it; null when there is no memory.
Ptr<LightNode> light_node_create(Ptr<char> name, const LightParams& params);
void light_node_set_params(Ptr<LightNode> light, const LightParams& params);
void light_node_set_exclusion_mask(Ptr<LightNode> light, u32 mask);

// While the scene is drawn, the active lights are those that shine on the frame at hand. Each frame adds its own for
// the time in which it and all below it are drawn.

constexpr u32 active_light_limit = 1004;
inline constexpr Array<Ptr<LightNode>, active_light_limit> active_lights{held<0x3714E0>};
inline constexpr Ptr<u32> active_light_count{0x372490};

/// Adds the frame's lights, asks for the shadows that it casts, and returns the number of lights added.
u32 light_node_push_linked(Ptr<SceneFrame> frame);
void light_node_pop(u32 count);
void light_node_clear_active();

/// Stores the up to nine active lights that matter most for a model, and returns their number. Lights whose mask shares
/// a bit with `excluded` are left out.
u32 light_node_choose(Ptr<SceneFrame> model, const Mat4& world, u32 excluded, Ptr<Ptr<LightNode>> chosen);

/// Lets these lights shine, and no others.
void light_node_enable_chosen(Ptr<Ptr<LightNode>> lights, u32 count);

inline constexpr Ptr<u32> light_node_type{0x3714D8};

}  // namespace title
