// Keeps the flames of a level, single or in lists, and lets level files and scripts size, hide and show them.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

struct TorchFlames : EffectObject {
    /// Also of an element, up to lights_nothing.
    enum FlameFlag : u16 {
        hangs_down = 0x1,  // from its place
        is_blue = 0x2,
        shows_by_day = 0x4,    // also where is_level_by_day is set
        shows_by_night = 0x8,  // also where is_level_by_night is set
        is_off = 0x10,
        hiding = 0x20,   // the single flame shrinks
        showing = 0x40,  // it grows
        lights_nothing = 0x80,
        is_green = 0x200,
    };

    f32 phase;  // of the flame, 0 to 1
    u8 unknown_244[4];
    u16 size;                  // of the single flame, in thousandths
    f32 phase_rate;            // of the single flame
    u16 flame_flags;           // of the single flame
    f32 fade_progress;         // of hiding or showing the single flame, 0 to 1
    u16 element_count;         // 0: the effect is a single flame
    u16 element_capacity;      // grows by 10
    Ptr<TorchFlame> elements;  // owned
};
static_assert(sizeof(TorchFlames) == 272);

/// One flame of an effect that has several.
struct TorchFlame {
    Vec3 position;  // from the place of the parent frame
    u16 size;       // in thousandths
    u16 flags;      // of TorchFlames::FlameFlag
};
static_assert(sizeof(TorchFlame) == 16);

/// Update callback: lets a single flame finish growing or shrinking when it is shown or hidden.
void torch_flames_update(Ptr<TorchFlames> effect);

/// Create a flame; the first one of a colour loads its twelve pictures.
inline constexpr Original<Ptr<TorchFlames>(Ptr<char> name)> orange_flames_create{0x000F9C60};
inline constexpr Original<Ptr<TorchFlames>(Ptr<char> name)> blue_flames_create{0x000FA060};
inline constexpr Original<Ptr<TorchFlames>(Ptr<char> name)> green_flames_create{0x000FA400};

/// The pictures of the effect's variant.
Ptr<EffectMaterial> torch_flames_pictures(const TorchFlames& effect);

/// Whether a frame is an effect of this class.
bool is_torch_flames(Ptr<SceneFrame> frame);

/// Appends a flame at a place of its own and returns its index.
u32 torch_flames_add_element(Ptr<TorchFlames> effect, const Vec3& position);

/// Tells whether the effect has elements; also used for the points of the placed lights.
bool torch_flames_has_elements(Ptr<EffectObject> effect);

/// Destroy callback: frees the elements, and with the last effect the pictures of its variant and the shared light.
void torch_flames_destroy(Ptr<TorchFlames> effect);

/// Sets how fast the pictures of a single flame change; nothing for an effect with elements.
void torch_flames_set_phase_rate(Ptr<TorchFlames> effect, f32 rate);

/// Sets the size of an element, or of the single flame.
void torch_flames_set_size(Ptr<TorchFlames> effect, u32 element, f32 size);

/// Lets a flame hang down from its place.
void torch_flames_set_upside_down(Ptr<TorchFlames> effect, u32 element, u32 on);

/// Lets a flame show by day, too.
void torch_flames_set_shown_by_day(Ptr<TorchFlames> effect, u32 element, u32 on);

/// Lets a flame show by night, too.
void torch_flames_set_shown_by_night(Ptr<TorchFlames> effect, u32 element, u32 on);

/// Lets a flame light nothing around it.
void torch_flames_set_unlit(Ptr<TorchFlames> effect, u32 element, u32 on);

/// Sets a flag that nothing reads.
void torch_flames_set_unread_flag(Ptr<TorchFlames> effect, u32 element, u32 on);

/// Hides or shows a flame: a single one shrinks or grows, an element changes at once.
void torch_flames_set_hidden(Ptr<TorchFlames> effect, u32 element, u32 hidden);

/// Stores the factor for the speed of all flames.
void torch_flames_set_speed(f32 factor);

/// The classes of the flames are there as long as a level uses them. The last one takes the lights along.
void torch_flames_register();
void torch_flames_unregister();

inline constexpr Ptr<u32> blue_flames_node_type{0x351728};
inline constexpr Ptr<u32> green_flames_node_type{0x35172C};

inline constexpr Ptr<u32> orange_flames_node_type{0x352100};
inline constexpr Ptr<u32> flame_light_users{0x3521D4};  // live torch flames

/// Follows the flame nearest to the hero; null without flames.
inline constexpr Ptr<Ptr<EffectLight>> flame_light{held<0x3521D8>};

}  // namespace title
