// Snow, which the wind takes along.
#include "title/effects/scenery/falling_snow.h"

#include "guest/format.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_list.h"
#include "title/effects/scenery/shared_snow.h"
#include "title/effects/scenery/sprite_box.h"
#include "title/effects/wind.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Surrounds the place of drawing with a box of falling flakes that also follow the wind. Creation
// fills the box with sprites, colours them and takes a counted reference to one effect that all
// snow shares; destruction gives that reference back. Movement happens in the draw callback rather
// than in an update: the first call only queues the effect, and the call back from the queue moves
// the sprites by the frame time, wraps them into the box and draws them.
constexpr Number snow_box_width{0x20C064, 8000};  // twice snow_box_half_width
constexpr Number snow_box_half_width{0x20C060, 4000};

static constexpr Number snow_height{0x1FAFDC, 5000}, snow_half_height{0x204400, 2500};
static constexpr SpriteBox snow_box{snow_box_width, snow_box_half_width, snow_height, snow_half_height};

/// Takes a reference to the effect that all of this class share.
static Ptr<EffectObject> acquire_shared(Ptr<char> name) {
    constexpr Text shared_snow_suffix{0x20C054, " shared"};  // behind the name of the snow
    // The joined name is cut to 31 characters, so a name of 28 loses the last four letters of the
    // suffix.
    constexpr std::size_t name_limit = 31;
    const u32 words[] = {name.address, shared_snow_suffix.address};
    return shared_snow_acquire(GuestText(format_text(Text{0x20C04C, "%s%s"}, Arguments{words}).substr(0, name_limit)));
}

GUEST_FUNCTION(sub_000F9320, falling_snow_create);
Ptr<FallingSnow> falling_snow_create(Ptr<char> name) {
    constexpr f64 flake_size = 5;
    constexpr u32 sprite_count = 2500, dark = 0xC8C8C8, white = 0xFFFFFF, least_alpha = 128;
    const auto effect = effect_object_create(name, *falling_snow_node_type, sizeof(FallingSnow)).as<FallingSnow>();
    if (!effect) {
        return nullptr;
    }
    // The shared reference is taken only after this has succeeded, so a failed creation leaves the
    // shared count alone.
    if (!sprite_box_fill(*effect, sprite_count, snow_box, flake_size)) {
        scene_frame_destroy(effect);
        return nullptr;
    }
    for (u32 i = 0; i < sprite_count; ++i) {
        // The top byte is the alpha: it runs from 128 at sprite 0 to 255 at sprite 127 and starts
        // again at 128 for sprite 128, so flakes differ in opacity.
        effect->sprites[i].colour = (*current_level == Level::snow_cutscene ? dark : white) | (i % 128 | least_alpha)
                                                                                                  << 24;
    }
    effect->fall_factor = effect->drift_factor = 1;
    effect->shared_effect = acquire_shared(effect->name);
    return effect;
}

GUEST_FUNCTION(sub_000F95C0, falling_snow_destroy);
void falling_snow_destroy(Ptr<FallingSnow> effect) {
    // Other holders remain while the count is above one, so only the count drops; the last holder
    // destroys the shared effect itself.
    if (effect->shared_effect && *shared_snow_references > 1) {
        --*shared_snow_references;
    } else if (effect->shared_effect) {
        scene_frame_destroy(effect->shared_effect);
    }
    sprite_box_destroy(effect);
}

/// Sprites of four classes follow the drift, each faster than the one before.
static void move(FallingSnow& effect, const Vec3& centre) {
    constexpr Number class_step{0x204898, 0.125}, sideways{0x1FAC70, 70}, upwards{0x204FA8, 80}, fall{0x1FAF34, 200};
    const f64 seconds = *effect_frame_time;
    const Vec3 drift = *wind_velocity;
    for (u32 i = 0; i < effect.sprite_count; ++i) {
        Sprite& sprite = effect.sprites[i];
        // The classes get 0.5, 0.625, 0.75 and 0.875 of the drift. With a wind of 1 along x and a
        // factor of 1, sprites move 35 to 61.25 units sideways in a second.
        const f64 share = (i % 4 * class_step + 0.5) * effect.drift_factor * seconds;
        sprite.position.x += drift.x * share * sideways;
        sprite.position.y += drift.y * share * upwards;
        sprite.position.z += drift.z * share * sideways;
        // The fall is the same for all classes: 200 units a second, so without vertical wind a
        // flake crosses the height of 5000 in 25 seconds.
        sprite.position.y -= effect.fall_factor * seconds * fall;
        sprite_box_wrap(sprite, centre, snow_box);
    }
}

GUEST_FUNCTION(sub_000F9600, falling_snow_draw);
void falling_snow_draw(Ptr<FallingSnow> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    move(*effect, matrix.translation());
    sprite_box_draw(*effect);
}

}  // namespace title
