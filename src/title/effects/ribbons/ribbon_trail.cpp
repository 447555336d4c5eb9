// The ribbons widen and part as they age, and are drawn after the scene.
#include "title/effects/ribbons/ribbon_trail.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/hero/controller.h"
#include "title/system/game_state.h"

namespace title {

// Records where the effect has been in a pool of 100 points, linked by index from the newest to
// the oldest, and draws them as three strips that spread with age. In a frame's ordinary call,
// move_trail counts down the start delay, drops the trail after a jump, adds a point while the
// effect runs and ages all points; drawing comes after that. The functions that take a span work
// on the caller's points and newest index. Emptying has to reset both is_used and newest_point,
// because free points are found by the one and the trail is walked from the other.
static void empty_trail(RibbonTrail& effect) {
    for (TrailPoint& point : effect.points) {
        point.is_used = false;
    }
    effect.newest_point = -1;
}

static void ribbon_trail_command(Ptr<RibbonTrail> effect, EffectCommand command, f32 value) {
    constexpr f32 delay = 0.5f;
    phased_effect_command_start_stop(effect, command, value);
    // Only a start clears the old trail and sets the delay; after other commands the points that
    // exist live out their time.
    if (command == EffectCommand::start) {
        empty_trail(*effect);
        effect->start_delay = delay;
    }
}
GUEST_FUNCTION(sub_00106550, ribbon_trail_command);

static Ptr<RibbonTrail> ribbon_trail_create(Ptr<char> name) {
    constexpr Text texture_name{0x20C268, "trail.tga"};
    const auto effect = effect_create<RibbonTrail>(name, ribbon_trail_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade;
        effect->get_state = phased_effect_get_state;
        effect->command = ribbon_trail_command;
        effect_material_init(effect->material, texture_name, BlendMode::blend);
        // Index 0 is a real point, so newest_point needs its -1 before anything walks the trail.
        empty_trail(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00106720, ribbon_trail_create);

// Life starts at 1 and falls by 2 a second, which is 1/30 in a frame at 60 frames a second.
static constexpr f64 lives_in_second = 2;

bool trail_is_ahead(std::span<const TrailPoint> points, s32 newest) {
    // This comes to 0.03. At 60 frames a second two points lie 0.033 apart and the next one is
    // added; at 120 they lie 0.017 apart and the newest moves on instead. The factor 0.9 leaves
    // room for frames that are slightly short.
    constexpr f64 least_gap = 0.9 / 60 * lives_in_second;
    // A trail of one point or none is not ahead, so its next point is always a new one.
    const s32 older = newest >= 0 ? points[newest].older : -1;
    return older >= 0 && points[newest].life - points[older].life < least_gap;
}

/// A point that came too soon moves on until it is as far behind as it should be.
TrailPoint* trail_extend(std::span<TrailPoint> points, s32& newest, const Vec3& place) {
    const bool moves_on = trail_is_ahead(points, newest);
    // The link is read before the point is overwritten as a whole. A point that moves on keeps its
    // predecessor and gets a full life again.
    const s32 older = moves_on ? points[newest].older : newest;
    // The first free slot is taken, so the order in the array says nothing about age; only the
    // older links do.
    const auto point = moves_on ? points.begin() + newest : std::ranges::find(points, 0, &TrailPoint::is_used);
    if (point == points.end()) {
        return nullptr;
    }
    *point = {.is_used = true, .position = place, .older = older, .life = 1};
    newest = static_cast<s32>(point - points.begin());
    return &*point;
}

static void add_point(RibbonTrail& effect, const Vec3& place) {
    TrailPoint* const point = trail_extend(effect.points, effect.newest_point, place);
    if (!point) {
        return;
    }
    point->up = {0, -1, 0};
    if (point->older >= 0) {
        TrailPoint& older = effect.points[point->older];
        // As up is vertical, side is level and at right angles to the flight: a flight along z
        // gives a side along x.
        point->side = cross(point->up, normalised(older.position - place));
        if (older.older < 0) {  // the first one had no direction yet
            older.side = point->side;
            older.up = point->up;
        }
    }
}

void trail_age(std::span<TrailPoint> points, s32& newest) {
    // next is the link that leads to the point, either newest or the older of the point after it.
    // Removing a point overwrites that link, and the loop then looks at the one that moved up, so
    // the head needs no special case.
    for (s32* next = &newest; *next >= 0;) {
        TrailPoint& point = points[*next];
        point.life -= *effect_frame_time * lives_in_second;
        if (point.life < 0) {
            point.is_used = false;
            *next = point.older;
        } else {
            next = &point.older;
        }
    }
}

/// Moves the trail on and returns whether it has begun. One that jumps begins again.
static bool move_trail(RibbonTrail& effect, const Vec3& place) {
    constexpr Number farthest_step{0x1FABCC, 400};
    effect.start_delay -= *effect_frame_time;
    if (effect.start_delay >= 0) {
        return false;
    }
    // Kept at 0, the delay falls below it again with the next frame's time, so the trail goes on.
    effect.start_delay = 0;
    // This comes before the new point is added; otherwise a strip would stretch across the jump.
    if (effect.newest_point >= 0 && distance(effect.points[effect.newest_point].position, place) > farthest_step) {
        empty_trail(effect);
    }
    // Once the effect no longer runs, no points are added, and the trail shortens as the rest age
    // away.
    if (effect.state == EffectState::running) {
        add_point(effect, place);
    }
    trail_age(effect.points, effect.newest_point);
    return true;
}

/// A slow flight leaves a faint trail.
static f64 trail_strength() {
    constexpr Number strength_of_speed{0x1FABE4, 0.2};
    constexpr f32 slow = 5;
    const Ptr<HeroController> hero = *hero_actor ? hero_controller_get() : nullptr;
    // The two cases meet at a speed of 5, where 5 * 0.2 is 1; a speed of 2 gives 0.4.
    return hero && hero->flight.speed < slow ? hero->flight.speed * strength_of_speed : 1;
}

static void draw_ribbon(const std::vector<const TrailPoint*>& trail, f64 offset) {
    constexpr Number least_width{0x1FAC38, 0.1}, width{0x2047D8, 14};
    const f64 strength = trail_strength();
    const PrimitiveRun run(PrimitiveKind::triangle_strip);
    // The oldest point only counts towards the texture coordinate and gets no vertices. With fewer
    // than two points nothing is drawn, so the division below never has 0 as its divisor.
    for (std::size_t i = 0; i + 1 < trail.size(); ++i) {
        const TrailPoint& point = *trail[i];
        // Half the width grows from 1.4 at age 0 to 8.4 at age 0.5 and 15.4 at age 1.
        const f64 age = 1 - point.life, half_width = (least_width + age) * width;
        const u32 colour = effect_colour(1, 1, 1, age * strength);
        const auto edge = [&](f64 side, f32 texture) -> BatchVertex {
            // The offset grows with age too, so the three ribbons start as one and part behind it.
            // At age 0.5 an offset of 30 puts the middle at 15 and the edges at 6.6 and 23.4.
            return {point.position + point.side * static_cast<f32>(age * offset + side * half_width),
                    colour,
                    {texture, i / (trail.size() - 1.0f)}};
        };
        run.add(edge(-1, 0));
        run.add(edge(1, 1));
    }
}

static void draw_trail(RibbonTrail& effect) {
    constexpr Number left{0x206298, -30}, right{0x1FBC88, 30};
    std::vector<const TrailPoint*> trail;
    for (s32 i = effect.newest_point; i >= 0; i = effect.points[i].older) {
        trail.push_back(&effect.points[i]);
    }
    // The points are already in world coordinates, so the effect's own matrix must not be applied
    // again.
    render_set_world(identity);
    render_reset_draw_state();
    const CurrentMaterial material(effect.material);
    for (const f64 offset : {f64{left}, 0.0, f64{right}}) {
        draw_ribbon(trail, offset);
    }
}

GUEST_FUNCTION(sub_001069C0, ribbon_trail_draw);
void ribbon_trail_draw(Ptr<RibbonTrail> effect, const Mat4& matrix, bool draw_now) {
    if (effect->state == EffectState::idle || *scene_is_mirrored) {  // a mirror has the effect in another place
        return;
    }
    // The trail moves only outside the queue and without draw_now; calls that merely draw must not
    // add or age points a second time.
    if (!*effect_queue_is_drawn && !draw_now && !move_trail(*effect, matrix.translation())) {
        return;
    }
    if (effect_draws_last(effect, matrix, draw_now) && !effect_object_is_off(effect)) {
        draw_trail(*effect);
    }
}

}  // namespace title
