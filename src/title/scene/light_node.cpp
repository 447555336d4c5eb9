// The console's chip has eight lights, so each model gets those that change it most.
#include "title/scene/light_node.h"

#include <array>
#include <optional>

#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_models.h"
#include "title/system/engine_config.h"

namespace title {

namespace {

// Keeps a stack of the lights that shine on the frame being drawn and picks from it those that
// matter most for one model. Frames push their linked lights and later pop the same number, so
// pushes and pops must nest. light_node_choose ranks the stacked lights and fills a caller's list,
// which light_node_enable_chosen then switches on in the renderer. Each light keeps its parameters
// twice: in the renderer's record, and in the node, where the choice reads them.
constexpr Ptr<u32> is_registered{0x372494};

constexpr Number least_strength{0x20F1D8, 0.001953125};

/// What matters more replaces what matters less.
enum Rank : u32 { none = 0, local = 1, sun = 2, everywhere = 3 };

Rank rank_of(LightParams::Kind kind) {
    // Where in the game's own code each kind leads. Those at the place of point lights weaken with the distance.
    constexpr Ptr<const u32> places{0x17CD30};
    switch (kind) {
        case LightParams::ambient:
        case LightParams::fog:
            return everywhere;
        case LightParams::directional:
        case LightParams::point:
        case LightParams::spot:
            // A point light equals itself here and is thus local. A directional or spot light is
            // local only if its entry is the same as the point light's; otherwise it ranks as sun.
            return places[kind] == places[LightParams::point] ? local : sun;
        default:
            return none;
    }
}

/// A model's lights while they are chosen.
struct LightChoice {
    // Also serves as the answer for no place, since valid places run from 0 to 8.
    static constexpr u32 limit = 9;

    struct Entry {
        f32 strength;
        Rank rank;
    };
    std::array<Entry, limit> entries;
    u32 count = 0;
    u32 chip_light_count = 0;  // those that need a light of the chip

    /// The place for a light; `limit` when all others matter more.
    u32 find_place(const Entry& light) const {
        // Lights of rank everywhere need one of the nine entries but none of the chip's lights.
        // With a light_limit of 8 and eight chip lights chosen, an ambient light still gets the
        // ninth entry, while a further point light has to replace another.
        if (count < limit && (light.rank == everywhere || chip_light_count < engine_config->light_limit)) {
            return count;
        }
        u32 place = limit;
        for (u32 i = 0; i < count; ++i) {
            const Entry& other = entries[i];
            // A light of the chip can't push out one of rank everywhere, because that rank is
            // higher. So replacing never raises chip_light_count above the limit.
            if (other.rank < light.rank || (other.rank == light.rank && other.strength < light.strength)) {
                place = i;
            }
        }
        return place;
    }

    u32 add(const Entry& light) {
        const u32 place = find_place(light);
        // This test has to come before the next one: with nine entries, count equals limit too,
        // and a rejected light would be taken for a new entry.
        if (place == limit) {
            return limit;
        }
        if (place == count) {
            ++count;
        } else {
            // The replaced entry is counted out before the new one is counted in. A sun that
            // replaces a local light leaves the number as it was.
            chip_light_count -= entries[place].rank != everywhere;
        }
        chip_light_count += light.rank != everywhere;
        entries[place] = light;
        return place;
    }
};

/// How strong a light still is at a distance from its place.
f32 strength_at(const LightParams& light, f32 distance) {
    enum FallOff { linear = 1, square = 2 };
    // Up to a distance of 1 the full strength holds, which also covers zero and negative
    // distances. Beyond it, strength 8 at distance 4 gives 2 with linear and 0.5 with square
    // fall-off.
    if (distance > 1 && light.fall_off == linear) {
        return light.strength / distance;
    }
    if (distance > 1 && light.fall_off == square) {
        return light.strength / (distance * distance);
    }
    return light.strength;
}

}  // namespace

// The caller's list must have room for nine lights. Only the entries below the returned number are
// written.
GUEST_FUNCTION(sub_0017CA20, light_node_choose);
u32 light_node_choose(Ptr<SceneFrame> model, const Mat4& world, u32 excluded, Ptr<Ptr<LightNode>> chosen) {
    LightChoice choice;
    std::optional<Vec3> centre;
    for (u32 i = 0; i < *active_light_count; ++i) {
        const Ptr<LightNode> light = active_lights[i];
        const Rank rank = rank_of(light->params.kind);
        if (light->mask & excluded || light->is(SceneFrame::hidden) || rank == none) {
            continue;
        }
        f32 strength = light->params.strength;
        if (rank == local) {
            // The centre is worked out for the first local light only and kept for the others, as
            // it depends on the model alone.
            centre = centre ? centre : transform(model->centre.xyz(), model_body_place(model, world));
            const f64 from_centre = distance(*centre, scene_frame_world(light).translation());
            // Measured from the model's sphere, not its centre: a light 10 away from a model of
            // radius 3 counts as 7 away. Inside the sphere the distance is negative, and the light
            // keeps its full strength.
            strength = strength_at(light->params, static_cast<f32>(from_centre - model->radius));
        }
        // The threshold is 1/512. A light of strength 1 with square fall-off still counts at
        // distance 22 (1/484) but not at 23 (1/529).
        if (rank != everywhere && strength < least_strength) {
            continue;
        }
        const u32 place = choice.add({strength, rank});
        if (place != LightChoice::limit) {
            // The list uses the same places as choice.entries, so a replaced light is overwritten
            // in both.
            chosen[place] = light;
        }
    }
    return choice.count;
}

GUEST_FUNCTION(sub_0017CD50, light_node_enable_chosen);
void light_node_enable_chosen(Ptr<Ptr<LightNode>> lights, u32 count) {
    render_reset_draw_state();
    for (u32 i = 0; i < count; ++i) {
        // A node whose renderer record could not be made can still be chosen, so it is passed over
        // here.
        if (!lights[i]->light) {
            continue;
        }
        Mat4 place;
        scene_frame_interpolated_matrix(lights[i], place);
        render_light_switch(lights[i]->light, &place, true);
    }
}

// The result must go to light_node_pop once the frame and all below it are drawn. Lights that find
// the stack full are neither added nor counted, so the two stay in balance.
GUEST_FUNCTION(sub_0017C990, light_node_push_linked);
u32 light_node_push_linked(Ptr<SceneFrame> frame) {
    const u32 count_before = *active_light_count;
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_light]; link; link = link->next) {
        const bool shines = !(link->flags & SceneLink::hidden) && !link->frame->is(SceneFrame::hidden);
        if (shines && *active_light_count < active_light_limit) {
            active_lights[(*active_light_count)++] = link->frame.as<LightNode>();
        }
    }
    // Shadow lights don't join the active lights or the returned number. Only the link's own
    // hidden flag holds a request back.
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_shadow_light]; link; link = link->next) {
        if (!(link->flags & SceneLink::hidden)) {
            shadow_pass_request(link->frame.as<LightNode>(), frame);
        }
    }
    return *active_light_count - count_before;
}

// Takes lights off the end of the stack. A count above the number of active lights would wrap the
// unsigned counter.
GUEST_FUNCTION(sub_0017CA00, light_node_pop);
void light_node_pop(u32 count) {
    *active_light_count -= count;
}

GUEST_FUNCTION(sub_0017CDB0, light_node_clear_active);
void light_node_clear_active() {
    *active_light_count = 0;
}

static void light_node_destroy(Ptr<LightNode> light) {
    render_light_destroy(light->light);
}
GUEST_FUNCTION(sub_0017C970, light_node_destroy);

GUEST_FUNCTION(sub_0017CDD0, light_node_register);
void light_node_register() {
    if (*is_registered == 0) {
        *is_registered = 1;
        *light_node_type = node_type_register({.destroy = light_node_destroy});
    }
}

GUEST_FUNCTION(sub_0017C900, light_node_create);
Ptr<LightNode> light_node_create(Ptr<char> name, const LightParams& params) {
    const auto light = scene_frame_create(name, *light_node_type, sizeof(LightNode)).as<LightNode>();
    if (light) {
        // The record may be null for want of memory; the node is returned all the same.
        light->light = render_light_create(params);
        light->params = params;
    }
    return light;
}

GUEST_FUNCTION(sub_0017C940, light_node_set_params);
void light_node_set_params(Ptr<LightNode> light, const LightParams& params) {
    if (light->light) {  // there may have been no memory for it
        render_light_copy(light->light, params);
    }
    // Stored even without a renderer record, because light_node_choose reads this copy.
    light->params = params;
}

GUEST_FUNCTION(sub_0017CDC0, light_node_set_exclusion_mask);
void light_node_set_exclusion_mask(Ptr<LightNode> light, u32 mask) {
    light->mask = mask;
}

}  // namespace title
