// The motes fly from one place in the box to the next. When the box moves, they stay behind until it has left them.
#include "title/effects/scenery/winged_motes.h"

#include <algorithm>
#include <cmath>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/scenery/sprite_box.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/heap.h"

namespace title {

// Flies motes in straight legs between random points of a box around the effect and draws each as
// a pair of beating wings. Construction sets the box, allocates the records and scatters them. A
// requested update only sets a flag; the next draw moves the motes, clears the flag and then
// draws, while draws without a request show them where they are. Mote positions are relative to
// the centre of the box, which is added only for drawing. last_position counts only while
// has_last_position is set, and scattering clears that.
static std::span<WingedMote> motes_of(WingedMotes& effect) {
    return items(effect.motes, effect.mote_count);
}

static Vec3 random_place(const WingedMotes& effect) {
    // Maps a random number from 0 to 1 onto the whole edge: with a half extent of 50, 0.75 gives
    // 25 and 0 gives -50.
    const auto random = [](f32 half) { return static_cast<f32>((2 * random_f32() - 1) * half); };
    const f32 x = random(effect.box_half_extents.x), y = random(effect.box_half_extents.y);
    return {x, y, random(effect.box_half_extents.z)};
}

/// Sends the mote from where it is to another place.
static void begin_leg(WingedMote& mote, const Vec3& target) {
    // The target itself is not kept, only direction and length. The heading is left alone, so the
    // mote curves into its new leg.
    const Vec3 way = target - mote.position;
    mote.leg_length = static_cast<f32>(length(way));
    mote.direction = normalised(way);
    mote.leg_travelled = 0;
}

GUEST_FUNCTION(sub_000F83B0, winged_motes_construct);
Ptr<WingedMotes> winged_motes_construct(Ptr<char> name) {
    const auto effect = effect_create<WingedMotes>(name, winged_motes_node_type);
    if (effect) {
        effect_material_init(effect->material, Text{0x20C018, "mote.tga"}, BlendMode::blend);
        constexpr Number half_edge{0x1FABD0, 50};
        effect->box_half_extents = Vec3{1, 1, 1} * half_edge;
        effect->mote_size = 2;
        effect->opacity = 1;
        effect->mote_count = effect_records_create(effect->motes, 10);
        // Has to come after the extents and the records are set, as it reads both.
        winged_motes_scatter(effect);
    }
    return effect;
}

GUEST_FUNCTION(sub_000F8460, winged_motes_create);
Ptr<WingedMotes> winged_motes_create(Ptr<char> name) {
    return winged_motes_construct(name);
}

GUEST_FUNCTION(sub_000F70A0, winged_motes_destroy);
void winged_motes_destroy(Ptr<WingedMotes> effect) {
    heap_free(effect->motes);
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_000F8130, winged_motes_scatter);
void winged_motes_scatter(Ptr<WingedMotes> effect) {
    for (WingedMote& mote : motes_of(*effect)) {
        // The fields not named here become zero, the wing phase among them, so all motes beat
        // their wings in step.
        mote = {.position = random_place(*effect)};
        begin_leg(mote, random_place(*effect));
        // Starts at full pace; from a zero heading the mote would first have to gather speed.
        mote.heading = mote.direction;
    }
    // The next move then takes the box as unmoved instead of using an outdated place.
    effect->has_last_position = false;
}

GUEST_FUNCTION(sub_000F8320, winged_motes_set_opacity);
void winged_motes_set_opacity(Ptr<WingedMotes> effect, f32 opacity) {
    effect->opacity = opacity;
}

GUEST_FUNCTION(sub_000F70D0, winged_motes_request_update);
void winged_motes_request_update(Ptr<WingedMotes> effect) {
    // Several requests before one draw still give a single move.
    effect->update_is_requested = true;
}

static void move(const WingedMotes& effect, WingedMote& mote, const Vec3& box_step) {
    constexpr Number speed{0x1FABD0, 50}, old_share{0x1FB4F0, 0.95}, new_share{0x1FABBC, 0.05};
    constexpr f32 wing_rate = 5;  // beats in a second
    const f32 seconds = *effect_frame_time, steps = static_cast<f32>(effect_frame_steps());
    // Does the smoothing of several steps at once. One step keeps 0.95 of the heading and adds
    // 0.05 of the direction; two steps keep 0.9025 and add 0.05 * 0.0975 / 0.05 = 0.0975, so the
    // shares still sum to 1. The case of share 1 avoids a division by zero.
    const f64 share = old_share, kept = std::pow(share, steps);
    const f64 turned = new_share * (share == 1 ? steps : (1 - kept) / (1 - share));  // as in so many steps
    // Counts time at a fixed speed, not the way really flown: a leg of 100 ends after about two
    // seconds, wherever the smoothed heading has taken the mote.
    mote.leg_travelled += speed * seconds;
    mote.heading = mote.direction * static_cast<f32>(turned) + mote.heading * static_cast<f32>(kept);
    // Taking off the step of the box keeps the mote's place in the world: if the box moves 3 along
    // x, the relative x drops by 3.
    mote.position += mote.heading * steps - box_step;
    const Vec3& half = effect.box_half_extents;
    sprite_box_wrap(mote.position.x, 0, half.x);
    sprite_box_wrap(mote.position.y, 0, half.y);
    sprite_box_wrap(mote.position.z, 0, half.z);
    // Tested after the wrapping, so that the new leg is measured from the final position.
    if (mote.leg_travelled > mote.leg_length) {
        begin_leg(mote, random_place(effect));
    }
    mote.wing_phase += wing_rate * seconds;
    if (mote.wing_phase > 1) {
        mote.wing_phase -= 1;
    }
}

/// Two wings, whose tips go up and down together. The motes fade towards the sides of the box.
static void draw(const WingedMotes& effect, const WingedMote& mote, const Vec3& centre) {
    constexpr Number steepness{0x1FAC6C, 10};
    const Vec3 middle = mote.position + centre;
    // Is 1 at the centre and 0 at a side; the half extent must not be zero.
    const auto fade = [](f32 place, f32 half) { return 1 - std::fabs(place) / half; };
    const Vec3& half = effect.box_half_extents;
    const f64 alpha =
        fade(mote.position.x, half.x) * fade(mote.position.y, half.y) * fade(mote.position.z, half.z) * steepness;
    // The cap comes before the opacity. Near the centre the steep fade gives up to 10, which would
    // otherwise hide an opacity of 0.5 altogether.
    const u32 colour = effect_colour(1, 1, 1, std::min(alpha, 1.0) * effect.opacity);
    const f32 size = effect.mote_size;
    const f32 lift = static_cast<f32>(size * math_sine(static_cast<f32>(mote.wing_phase * effect_full_turn)));
    const PrimitiveRun run(PrimitiveKind::triangles);
    // The wings mirror each other across the body line and lie along the world axes, whatever the
    // heading.
    for (const f32 side : {size, -size}) {
        const auto corner = [&](bool is_tip, f32 z) {
            const Vec3 place = middle + Vec3{is_tip ? side : 0, is_tip ? lift : 0, z};
            return BatchVertex{place, colour, {is_tip ? 1.0f : 0.0f, z < 0 ? 1.0f : 0.0f}};
        };
        const BatchVertex back = corner(false, -size), tip = corner(true, size);
        for (const BatchVertex& vertex : {back, corner(true, -size), tip, tip, corner(false, size), back}) {
            run.add(vertex);
        }
    }
}

GUEST_FUNCTION(sub_000F70E0, winged_motes_draw);
void winged_motes_draw(Ptr<WingedMotes> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    const Vec3& centre = matrix.translation();
    if (effect->update_is_requested) {
        const Vec3 step = effect->has_last_position ? centre - effect->last_position : Vec3{};
        for (WingedMote& mote : motes_of(*effect)) {
            move(*effect, mote, step);
        }
        // Stored only when the motes move, so box movement between two updates adds up into the
        // next step.
        effect->last_position = centre;
        effect->has_last_position = true;
        effect->update_is_requested = false;
    }
    render_reset_draw_state();
    const CurrentMaterial material(effect->material);
    // The corners already hold world positions.
    render_set_world(identity);
    for (const WingedMote& mote : motes_of(*effect)) {
        draw(*effect, mote, centre);
    }
}

}  // namespace title
