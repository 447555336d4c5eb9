// Draws the glows on the characters of the duel.
#include "title/effects/spells/wavering_band_glows.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/staging_state.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/spells/wavering_band.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/spells/beam_effects.h"
#include "title/system/game_state.h"

namespace title {

// Draws squares that face the camera on named nodes of the characters, and finds where such a node
// is in the world. wavering_band_draw_glows chooses one tint for the whole pass, opens a run of
// triangles and passes the characters to draw_glows, which looks up the nodes of the table one by
// one. drawn_node_place also serves the aim of the bands. It writes the place just when it returns
// true, and reads the frame of the character unchecked, so callers test that first.
bool drawn_node_place(Ptr<NamedObject> character, Ptr<char> node_name, Vec3& place) {
    const Ptr<PoseObject> pose = character->models.pose;
    // A character without a pose leaves the same way as one whose model lacks the node.
    const s32 node = pose ? pose_object_find_node(pose, node_name) : -1;
    if (node < 0) {
        return false;
    }
    Mat4 world, matrix;
    // The node matrix is relative to the character, so its translation still has to go through the
    // matrix of the frame.
    scene_frame_interpolated_matrix(character->frame, world);
    pose_object_get_node_matrix(pose, node, matrix);
    place = transform(matrix.translation(), world);
    return true;
}

namespace {

// Named because the table below holds pointers to its strengths and lifts, not the values.
constexpr Number none{0x1FABB0, 0}, tenth{0x1FAC38, 0.1}, quarter{0x1FB5F4, 0.25}, half{0x1FABAC, 0.5},
    one{0x1FAA0C, 1}, faintest{0x1FABBC, 0.05}, faint{0x205464, 0.15}, dim{0x1FB5FC, 0.3}, bright{0x1FB608, 0.6},
    head_lift{0x1FBF9C, 20};

// The head is the one entry that sets a lift; the others keep the default of 0.
struct GlowNode {
    Ptr<char> mirrored_name;  // in the model of the opponent, who is all that a mirror shows
    Ptr<char> name;
    Ptr<const f32> yellow;  // red and green
    Ptr<const f32> blue;
    Ptr<const f32> lift = none;
};

using Node = Ptr<char>;

// clang-format off
constexpr GlowNode nodes[] = {
    {band_node_name, hero_aim_node_name, dim, half},
    {head_name, head_name, bright, one, head_lift},
    {Node{0x20C824}, Node{0x20C7C8}, dim, half},
    {Node{0x20C818}, Node{0x20C7C0}, dim, half},
    {Node{0x20C80C}, Node{0x20C7B8}, dim, half},
    {Node{0x20C800}, Node{0x20C7B0}, dim, half},
    {Node{0x20C7F4}, Node{0x20C7A4}, faint, quarter},
    {Node{0x20C7E8}, Node{0x20C798}, faint, quarter},
    {Node{0x20C7E0}, Node{0x20C78C}, faintest, tenth},
    {Node{0x20C7D8}, Node{0x20C784}, dim, half},
    {Node{0x20C7D0}, Node{0x20C77C}, faint, quarter},
};
// clang-format on

/// Factors of the colours of all nodes.
struct Tint {
    // Blue can go above 1, see tint_of. With factors of 0 the squares are still drawn, but black.
    f64 red, green, blue;
};

/// The glows flare up at the end of the fade-in, and once more when the band begins to fade.
f64 level_of(const WaveringBand& effect) {
    constexpr Number flare_begin{0x201130, 0.9}, flare_end{0x1FAC38, 0.1}, slope{0x1FAC6C, 10};
    switch (effect.state) {
        case EffectState::running:
            // Zero up to a progress of 0.9, then a rise to 1: 0.95 gives 0.5. It stays at 1 for as
            // long as the effect runs on at full progress.
            return std::max(effect.progress - flare_begin, 0.0) * slope;
        case EffectState::stopping:
            // Climbs again from 0, with 0.05 giving 0.5, reaches 1 at 0.1 and then drops to 0 at
            // once.
            return effect.progress > flare_end ? 0 : effect.progress * slope;
        default:
            return 0;
    }
}

/// The longer the hero holds the band, the brighter and redder it glows.
Tint tint_of(const WaveringBand& effect, f64 hold_time) {
    constexpr Number growth{0x1FB56C, 0.33333334};  // in a second
    // Without a hold, and in a mirror whatever the hold, the tint follows the phase of the effect.
    if (*scene_is_mirrored || !(hold_time > 0)) {
        const f64 level = level_of(effect);
        return {level, level, level};
    }
    // Three seconds count as 1. After 1.5 seconds red and green are 0.5 and blue is 1.5; after 6
    // seconds red and green stay at their limit of 1 while blue has grown to 3.
    const f64 held = hold_time * growth;
    return {std::min(held, 1.0), std::min(held, 1.0), 1 + held};
}

void draw_glows(Ptr<NamedObject> character, const Tint& tint, const PrimitiveRun& run) {
    constexpr Number half_edge{0x1FABD0, 50};
    // Lets callers pass on the result of a name search without testing it.
    if (!character || !character->frame) {
        return;
    }
    for (const GlowNode& node : nodes) {
        Vec3 place;
        // Nodes that the model lacks are passed over, so a character may show fewer glows than the
        // table has entries.
        if (drawn_node_place(character, *scene_is_mirrored ? node.mirrored_name : node.name, place)) {
            // The place is in world coordinates here, so the lift is upright however the head is
            // turned.
            place.y += *node.lift;
            const Vec3 nearer = place - scene_camera_world->axis(2);  // than the node, which would hide it
            // A dim and half node after a hold of 1.5 seconds gets 0.3 * 0.5 = 0.15 for red and
            // green and 0.5 * 1.5 = 0.75 for blue.
            screen_square_draw(
                run, CameraSpace::of(nearer), half_edge,
                effect_colour(*node.yellow * tint.red, *node.yellow * tint.green, *node.blue * tint.blue, 1));
        }
    }
}

/// The opponents of the duel glow, too, when they cast the band or stand in its cutscene.
void draw_opponents(const Tint& tint, const PrimitiveRun& run) {
    constexpr s32 duel_cutscene = 36;
    constexpr Number least_glow{0x1FABC8, 0.01};
    // Both conditions are needed: the cutscene number alone does not count unless exactly one user
    // stages it.
    const bool is_staged = *staged_cutscene_user_count == 1 && *current_cutscene == duel_cutscene;
    for (const Ptr<char> name : {beam_opponent_name, Text{0x20C770, "third"}}) {
        const auto opponent = named_object_find(name).as<ActorRecord>();
        if (!opponent || !opponent->frame || opponent->frame->is(SceneFrame::hidden)) {
            continue;
        }
        // The name is tested first, since the controller is read as a BeamOpponent, which holds
        // for that one character alone.
        const bool casts = name == beam_opponent_name && opponent->controller &&
                           opponent->controller.as<BeamOpponent>()->glow > least_glow;
        if (is_staged || casts) {
            draw_glows(opponent, tint, run);
        }
    }
}

}  // namespace

void wavering_band_draw_glows(WaveringBand& effect, f64 hold_time) {
    const Tint tint = tint_of(effect, hold_time);
    render_reset_draw_state();
    // This, the material and the run end in reverse order, so the run is closed while the other
    // two still apply.
    const CameraSpace space;
    const CurrentMaterial material(effect.glow_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    if (*scene_is_mirrored) {
        constexpr Text opponent_name{0x20A334, "duel"};
        const Ptr<NamedObject> opponent = named_object_find(opponent_name);
        // The second name is searched when the first finds nobody; if both fail, draw_glows gets
        // null and draws nothing.
        draw_glows(opponent ? opponent : named_object_find(Text{0x2075E0, "duellist"}), tint, run);
        return;
    }
    draw_glows(*hero_actor, tint, run);
    // When idle, the effect is drawn just for the hold of the hero, so he glows alone.
    if (effect.state != EffectState::idle) {
        draw_opponents(tint, run);
    }
}

}  // namespace title
