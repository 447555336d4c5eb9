// Runs a burst of light that lights the rooms and can send off the knock-back spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Ray of the burst.
struct KnockBackRay {
    f32 phase;        // 0 to 1; at the end it gets a new angle
    f32 phase_speed;  // 1
    f32 angle;        // on the screen; radians
    f32 length;       // half of it
    Vec3 colour;      // mixed with that of the glow
};
static_assert(sizeof(KnockBackRay) == 28);

/// Growing fleck of its flash.
struct KnockBackFleck {
    f32 age;        // 0 to 1
    f32 rise_time;  // seconds since the flash; it rises ever faster
};
static_assert(sizeof(KnockBackFleck) == 8);

/// Spark that it throws out with its flash.
struct KnockBackSpark {
    f32 age;  // 0 to 1
    Vec3 velocity;
    f32 size;  // at the start
};
static_assert(sizeof(KnockBackSpark) == 20);

/// Sparkle that falls from it.
struct KnockBackSparkle {
    f32 age;         // 0 to 1, in seconds
    f32 size;        // at the start
    f32 fall_speed;  // grows by 1 in a second
};
static_assert(sizeof(KnockBackSparkle) == 12);

struct KnockBackSpellCharge : PhasedEffect {
    s32 flash_is_requested;  // the next draw throws flecks and sparks
    EffectSprite glow;       // its colour is also that of the light
    EffectMaterial ray_material;
    s32 ray_count;
    Ptr<KnockBackRay> rays;  // owned
    EffectMaterial flash_material;
    EffectGeometry flash_sprites;
    Vec4 flash_colour;              // red, green, blue, alpha, as all its colours
    Ptr<KnockBackFleck> flecks;     // of the flash, one for each of its sprites; owned
    EffectMaterial spark_material;  // of sparks and sparkles
    EffectGeometry spark_sprites;
    Vec4 spark_colour;
    Ptr<KnockBackSpark> sparks;  // one for each of their sprites; owned
    EffectGeometry sparkle_sprites;
    Ptr<KnockBackSparkle> sparkles;  // one for each of their sprites; owned
    f32 emission_timer;              // seconds since a sparkle appeared
    u8 unknown_808[16];
    Ptr<EffectLight> light;  // follows the effect; owned
    u8 unknown_828[4];
};
static_assert(sizeof(KnockBackSpellCharge) == 832);

void knock_back_spell_charge_destroy(Ptr<KnockBackSpellCharge> effect);

inline constexpr Ptr<u32> knock_back_spell_charge_node_type{0x353928};

}  // namespace title
