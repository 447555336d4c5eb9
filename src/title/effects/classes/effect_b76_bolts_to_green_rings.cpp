// Bolts that branch at random around a glow. Some lead to rings of class B38, which give all of them their strength.
#include "title/effects/classes/effect_b76_bolts_to_green_rings.h"

#include <algorithm>
#include <vector>

#include "title/characters/patrol.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/classes/effect_b33_particle_clouds.h"
#include "title/effects/classes/effect_b38_green_rings.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"
#include "title/system/shared_values.h"

namespace title {

static std::span<B76Bolt> bolts_of(EffectB76& effect) {
    return items(effect.bolts, effect.bolt_count);
}

static void effect_b76_update(Ptr<EffectB76> effect) {
    effect_light_follow(effect->light, effect);
}
GUEST_FUNCTION(sub_0012FEF0, effect_b76_update)

static Ptr<EffectB76> effect_b76_create(Ptr<char> name) {
    const f32 faint = *shared_number_1FABE4, green = *shared_number_1FB5EC;
    const auto effect = effect_create<EffectB76>(name, effect_b76_node_type);
    if (effect) {
        effect->update = effect_b76_update;
        effect->get_state = endless_effect_get_state;
        effect->command = AnyCallback(empty_handler).as<void(Ptr<EffectObject>, EffectCommand, f32)>();
        effect_material_init(effect->material, nullptr, BlendModes::add);
        effect->bolt_count = effect_records_create(effect->bolts, 25);
        for (B76Bolt& bolt : bolts_of(*effect)) {
            bolt.timer = random_f32();
        }
        effect->shortest_segment = *shared_number_1FAC6C;
        effect->longest_segment = *shared_number_1FD058;
        effect->light = effect_light_create_for(effect);
        effect_material_init_glow(effect->glow);
        effect->glow.size = *shared_number_204FA8;
        effect->glow.colour = {faint, green, faint, 1};
    }
    return effect;
}
GUEST_FUNCTION(sub_00130100, effect_b76_create)

GUEST_FUNCTION(sub_00130120, effect_b76_destroy)
void effect_b76_destroy(Ptr<EffectB76> effect) {
    heap_free(effect->bolts);
    effect_material_release(effect->glow);
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

// ---- How a bolt grows ----

namespace {

struct Heading {
    f32 yaw, pitch;
};

/// Makes one bolt anew.
class BoltMaker {
  public:
    BoltMaker(const EffectB76& effect, B76Bolt& bolt, const Vec3& way)
        : effect_(effect), bolt_(bolt), way_(way), is_aimed_(random_f32() < *shared_number_1FB5F4) {}

    void make() {
        constexpr u32 longest_chain = 10;
        constexpr Ptr<const f32> distance_share = shared_number_1FAC38;
        const Heading heading =
            is_aimed_ ? Heading{} : Heading{random_f32() * *full_turn_1FD080, random_f32() * *half_turn_20A044};
        bolt_.intensity = 1;
        if (is_aimed_) {
            bolt_.intensity =
                length(way_) * *distance_share / ((effect_.longest_segment + effect_.shortest_segment) / 2);
        }
        std::ranges::fill(bolt_.segments, B76Segment{});
        grow({0, 0, 0}, heading, longest_chain);
        for (std::size_t i = 0; i < std::size(bolt_.segments); ++i) {
            const B76Segment& segment = bolt_.segments[i];
            constexpr Vec3 down{0, -1, 0};
            bolt_.sides[i] = segment.is_used ? cross(down, normalised(segment.begin - segment.end)) : Vec3{};
        }
        bolt_.is_live = true;
    }

  private:
    /// Adds a segment that begins at a place, then perhaps a branch, and what follows it. Nothing once all are in use.
    void grow(const Vec3& begin, const Heading& heading, u32 depth) {
        constexpr Ptr<const f32> branching = shared_number_1FB5FC;
        const auto segment = std::ranges::find(bolt_.segments, 0, &B76Segment::is_used);
        if (segment == std::end(bolt_.segments)) {
            return;
        }
        const Heading turned = turn(begin, heading);
        const f64 spread = effect_.longest_segment - effect_.shortest_segment;
        const f32 size = bolt_.intensity * (effect_.shortest_segment + random_f32() * spread);
        *segment = {.begin = begin, .end = begin + direction(turned) * size, .is_used = true};
        if (depth == 0) {
            return;
        }
        if (random_f32() < *branching) {
            grow(segment->end, turned, random_u32() % 10);
        }
        grow(segment->end, heading, depth - 1);
    }

    /// Where a segment leads that would go on like this, or to the target.
    Heading turn(const Vec3& begin, const Heading& heading) const {
        constexpr Ptr<const f32> free_range{0x20C1AC}, free_half = shared_number_1FAC2C;
        constexpr Ptr<const f32> aimed_range = shared_number_1FAC2C, aimed_half = shared_number_1FB5EC;
        if (!is_aimed_) {
            return {heading.yaw + (random_f32() * *free_range - *free_half),
                    heading.pitch + (random_f32() * *free_range - *free_half)};
        }
        const Vec3 way = normalised(way_ - begin);
        return {math_arctangent_2(way.x, way.z) + (random_f32() * *aimed_range - *aimed_half),
                (random_f32() * *aimed_range - *aimed_half) - math_arcsine(way.y)};
    }

    static Vec3 direction(const Heading& heading) {
        Mat4 yaw = identity, pitch = identity;
        mat4_set_euler_angles(yaw, 0, heading.yaw, 0);
        mat4_set_euler_angles(pitch, heading.pitch, 0, 0);
        return (pitch * yaw).axis(2);
    }

    const EffectB76& effect_;
    B76Bolt& bolt_;
    Vec3 way_;  // to the target
    bool is_aimed_;
};

// ---- Drawing ----

bool is_ring(Ptr<EffectObject> effect) {
    return effect->type == *effect_b38_node_type && effect.as<EffectB38>()->state != EffectStates::idle;
}

std::vector<Ptr<EffectB38>> running_rings() {
    std::vector<Ptr<EffectB38>> rings;
    for (const Ptr<EffectObject> effect : items(live_effects, *effect_count)) {
        if (is_ring(effect)) {
            rings.push_back(effect.as<EffectB38>());
        }
    }
    return rings;
}

void renew(EffectB76& effect, B76Bolt& bolt, const Vec3& place, std::span<const Ptr<EffectB38>> rings) {
    if (rings.empty()) {
        bolt.is_live = false;
        return;
    }
    bolt.target = rings[rings.size() == 2 && random_f32() <= 0.5];
    Mat4 target;
    scene_frame_interpolated_matrix(bolt.target, target);
    BoltMaker(effect, bolt, target.translation() - place).make();
    bolt.origin = place;
}

void draw_bolt(const B76Bolt& bolt) {
    const f32 half_width = *shared_number_1FB5A0;
    const f64 strength = phase_strength(*bolt.target);
    const u32 colour =
        effect_colour(strength * *shared_number_1FB5FC, strength * *shared_number_1FAF30, strength * 0.5, 0);
    const PrimitiveRun run(PrimitiveKinds::triangles);
    const auto draw_ribbon = [&](const B76Segment& segment, const Vec3& first_side, const Vec3& second_side) {
        run.add_quad({segment.begin + first_side, colour}, {segment.end + second_side, colour},
                     {segment.end - second_side, colour}, {segment.begin - first_side, colour});
    };
    const Vec3 up{0, half_width, 0};
    constexpr std::size_t last = std::size(B76Bolt{}.segments) - 1;
    for (std::size_t i = 0; i <= last; ++i) {
        if (bolt.segments[i].is_used) {
            draw_ribbon(bolt.segments[i], bolt.sides[i] * half_width, bolt.sides[std::min(i + 1, last)] * half_width);
            draw_ribbon(bolt.segments[i], up, up);
        }
    }
}

void draw_bolts(EffectB76& effect, const Vec3& place, std::span<const Ptr<EffectB38>> rings) {
    constexpr Ptr<const f32> renewals_in_second = shared_number_1FBF9C;
    render_reset_draw_state();
    const CurrentMaterial material(effect.material);
    for (B76Bolt& bolt : bolts_of(effect)) {
        bolt.timer -= *effect_frame_time * *renewals_in_second;
        if (bolt.timer < 0) {
            bolt.timer += 1;
            renew(effect, bolt, place, rings);
        }
        if (bolt.is_live && std::ranges::count(rings, bolt.target)) {
            Mat4 world = identity;
            world.translation() = bolt.origin;
            render_set_world(world);
            draw_bolt(bolt);
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_00130170, effect_b76_draw)
void effect_b76_draw(Ptr<EffectB76> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    if (*scene_is_mirrored) {
        return;
    }
    const std::vector<Ptr<EffectB38>> rings = running_rings();
    f32 strength = 0;
    for (const Ptr<EffectB38> ring : rings) {
        strength = std::max(strength, phase_strength(*ring));
    }
    effect_light_set(effect->light, {0.5f, 1, 0.5f, 0}, strength * *effect_light_reach);
    if (!effect_object_is_off(effect)) {
        draw_bolts(*effect, matrix.translation(), rings);
        effect_sprite_draw(effect->glow, CameraSpace::of(matrix.translation()), strength);
    }
}

}  // namespace title
