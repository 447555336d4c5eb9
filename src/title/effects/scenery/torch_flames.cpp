// Flames of torches and fires. All of a variant share twelve pictures, and all together one light, which follows the
// hero.
#include "title/effects/scenery/torch_flames.h"

#include <algorithm>
#include <string>

#include "guest/substitute.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/scenery/flame_lights.h"
#include "title/effects/scenery/torch_flames_drawing.h"
#include "title/maths/random_numbers.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Manages the life of torch flames in three colours and their settings; torch_flames_draw draws
// them. torch_flames_register must come first, as it makes the node types that creation and
// is_torch_flames use. Shared things live by counts: the node types by users of the module, the
// twelve pictures by live effects of a colour, the one light by live effects of all colours. An
// effect is a single sprite with its own settings until it gets elements; from then on the
// setters, which go by element_count, reach the elements instead.
constexpr u32 picture_count = 12;

// Lets one piece of code serve all three colours. The members point at global values, so the type
// and the count can change although the variants themselves are constant.
struct Variant {
    Ptr<u32> node_type;
    Ptr<u32> count;  // of living effects
    Ptr<EffectMaterial> pictures;
    u16 flags;
};

constexpr Array<EffectMaterial, 12> orange_flame_pictures{0x3521E0};
constexpr Array<EffectMaterial, 12> blue_flame_pictures{0x351800};  // one after another
constexpr Array<EffectMaterial, 12> green_flame_pictures{0x351C80};

/// Live effects of a colour, which share its pictures.
constexpr Ptr<u32> orange_flames_count{0x3517F8};
constexpr Ptr<u32> blue_flames_count{0x3517FC};
constexpr Ptr<u32> green_flames_count{0x3521DC};

constexpr u16 shown = TorchFlames::shows_by_night | TorchFlames::shows_by_day;
// The order matters: variant_of and the three uses of create go by index, and picture_name takes
// the first entry for orange and the second for blue.
constexpr Variant variants[] = {
    {orange_flames_node_type, orange_flames_count, orange_flame_pictures, shown},
    {blue_flames_node_type, blue_flames_count, blue_flame_pictures, shown | TorchFlames::is_blue},
    {green_flames_node_type, green_flames_count, green_flame_pictures, shown | TorchFlames::is_green},
};

const Variant& variant_of(const TorchFlames& effect) {
    // The colour bits are set at creation from Variant::flags, so that an effect finds its
    // pictures and its count again; with neither bit it is orange.
    return variants[effect.flame_flags & TorchFlames::is_blue ? 1 : effect.flame_flags & TorchFlames::is_green ? 2 : 0];
}

std::span<EffectMaterial> pictures_of(const Variant& variant) {
    return items(variant.pictures, picture_count);
}

}  // namespace

Ptr<EffectMaterial> torch_flames_pictures(const TorchFlames& effect) {
    return variant_of(effect).pictures;
}

bool is_torch_flames(Ptr<SceneFrame> frame) {
    return std::ranges::any_of(variants, [=](const Variant& variant) { return frame->type == *variant.node_type; });
}

constexpr Ptr<u32> torch_flames_users{0x352660};

GUEST_FUNCTION(sub_000FC5D0, torch_flames_register);
void torch_flames_register() {
    // Only the first user sets things up; a later one would otherwise reset the counts of effects
    // that are still alive.
    if ((*torch_flames_users)++ > 0) {
        return;
    }
    for (const Variant& variant : variants) {
        *variant.node_type = node_type_register({.draw = torch_flames_draw, .destroy = torch_flames_destroy});
        *variant.count = 0;
    }
    flame_lights_clear();
    *flame_light_users = 0;
    *flame_speed = 1;
}

GUEST_FUNCTION(sub_000FC6A0, torch_flames_unregister);
void torch_flames_unregister() {
    // The test for 0 keeps a surplus call from wrapping the unsigned count round to its highest
    // value.
    if (*torch_flames_users == 0 || --*torch_flames_users > 0) {
        return;
    }
    flame_lights_release();
    for (const Variant& variant : variants) {
        node_type_release(*variant.node_type);
    }
}

GUEST_FUNCTION(sub_000FA8B0, torch_flames_destroy);
void torch_flames_destroy(Ptr<TorchFlames> effect) {
    const Variant& variant = variant_of(*effect);
    // Mirrors create with two separate counts: when the last blue flame goes while an orange one
    // burns, the blue pictures are released but the light stays.
    if (--*variant.count == 0) {
        std::ranges::for_each(pictures_of(variant), effect_material_release);
    }
    if (--*flame_light_users == 0) {
        scene_frame_destroy(*flame_light);
        *flame_light = nullptr;
    }
    heap_free(effect->elements);
    effect->elements = nullptr;
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_000F9BE0, torch_flames_update);
void torch_flames_update(Ptr<TorchFlames> effect) {
    // Only a single sprite fades here; a progress of 1 means that no fade is running.
    if (effect->elements || !(effect->fade_progress < 1)) {
        return;
    }
    effect->fade_progress += *effect_frame_time;
    if (effect->fade_progress >= 1) {
        // Hiding turns into is_off only when the fade is over, so the sprite is not off while it
        // fades. With frame times of 0.25 that is the fourth update.
        if (effect->flame_flags & TorchFlames::hiding) {
            effect->flame_flags |= TorchFlames::is_off;
        }
        effect->flame_flags &= ~(TorchFlames::hiding | TorchFlames::showing);
        effect->fade_progress = 1;
    }
}

GUEST_FUNCTION(sub_000FA7C0, torch_flames_add_element);
u32 torch_flames_add_element(Ptr<TorchFlames> effect, const Vec3& position) {
    constexpr u32 growth = 10, limit = 0xFFFF;
    constexpr u16 usual_size = 1000;
    if (effect->element_count == effect->element_capacity) {
        const u32 capacity = effect->element_capacity + growth;
        const u32 size = capacity * sizeof(TorchFlame);
        // The count and capacity have 16 bits, so growth from 65530 to 65540 is refused like a
        // lack of memory. The old elements stay in use, since the new pointer is stored only after
        // the test.
        const auto elements = capacity > limit   ? nullptr
                              : effect->elements ? heap_resize(effect->elements, size)
                                                 : heap_allocate(size);
        if (!elements) {
            // One past the last element, so the setters ignore it: with 20 elements it is 20,
            // while 0 to 19 are valid. In an effect that has none yet it is 0, and the setters
            // then reach the single sprite.
            return effect->element_count;
        }
        effect->elements = elements.as<TorchFlame>();
        effect->element_capacity = static_cast<u16>(capacity);
    }
    effect->elements[effect->element_count] = {position, usual_size, shown};
    return effect->element_count++;
}

GUEST_FUNCTION(sub_000FA890, torch_flames_has_elements);
bool torch_flames_has_elements(Ptr<EffectObject> effect) {
    return effect.as<TorchFlames>()->element_count != 0;
}

// ---- Settings, of an element or of the single sprite ----

GUEST_FUNCTION(sub_000FBCE0, torch_flames_set_phase_rate);
void torch_flames_set_phase_rate(Ptr<TorchFlames> effect, f32 rate) {
    if (!effect->element_count) {
        effect->phase_rate = rate;
    }
}

GUEST_FUNCTION(sub_000FBFB0, torch_flames_set_speed);
// One factor for all torch flames together; torch_flames_register puts it back to 1 for the first
// user.
void torch_flames_set_speed(f32 factor) {
    *flame_speed = factor;
}

GUEST_FUNCTION(sub_000FBD00, torch_flames_set_size);
void torch_flames_set_size(Ptr<TorchFlames> effect, u32 element, f32 size) {
    constexpr Number units{0x204454, 1000};
    // A size of 1.5 becomes 1500, and anything below a thousandth is cut off. The 16 bits reach up
    // to 65.535; 70 would wrap round to 4464.
    const auto thousandths = static_cast<u16>(static_cast<s32>(size * units));
    if (!effect->element_count) {
        effect->size = thousandths;
    } else if (element < effect->element_count) {
        effect->elements[element].size = thousandths;
    }
}

template <u16 flag>
static void set_flag(Ptr<TorchFlames> effect, u32 element, u32 on) {
    // With elements, an index past the end changes nothing. Without any, the index is not looked
    // at and the flag goes to the effect itself.
    if (effect->element_count && element >= effect->element_count) {
        return;
    }
    u16& flags = effect->element_count ? effect->elements[element].flags : effect->flame_flags;
    flags = static_cast<u16>(on ? flags | flag : flags & ~flag);
}

GUEST_FUNCTION(sub_000FBD40, torch_flames_set_upside_down);
void torch_flames_set_upside_down(Ptr<TorchFlames> effect, u32 element, u32 on) {
    set_flag<TorchFlames::hangs_down>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBD90, torch_flames_set_shown_by_day);
void torch_flames_set_shown_by_day(Ptr<TorchFlames> effect, u32 element, u32 on) {
    set_flag<TorchFlames::shows_by_day>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBDE0, torch_flames_set_shown_by_night);
void torch_flames_set_shown_by_night(Ptr<TorchFlames> effect, u32 element, u32 on) {
    set_flag<TorchFlames::shows_by_night>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBE30, torch_flames_set_unlit);
void torch_flames_set_unlit(Ptr<TorchFlames> effect, u32 element, u32 on) {
    set_flag<TorchFlames::lights_nothing>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBE80, torch_flames_set_unread_flag);
void torch_flames_set_unread_flag(Ptr<TorchFlames> effect, u32 element, u32 on) {
    set_flag<0x100>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBED0, torch_flames_set_hidden);
void torch_flames_set_hidden(Ptr<TorchFlames> effect, u32 element, u32 hidden) {
    // Callers may pass null or a frame of another type; the fields used below belong to
    // TorchFlames alone.
    if (!effect || !is_torch_flames(effect)) {
        return;
    }
    effect->fade_progress = 0;
    if (!effect->element_count) {
        // Clears is_off even for hiding, because torch_flames_update sets it at the end of the
        // fade. Clearing the other two lets a call in the middle of a fade turn it round; the
        // progress then starts again from 0.
        effect->flame_flags &= ~(TorchFlames::is_off | TorchFlames::hiding | TorchFlames::showing);
        effect->flame_flags |= hidden ? TorchFlames::hiding : TorchFlames::showing;
    } else if (element < effect->element_count) {
        effect->elements[element].flags &= ~(TorchFlames::hiding | TorchFlames::showing);
        // An element does not fade: it is switched off or on at once.
        set_flag<TorchFlames::is_off>(effect, element, hidden);
    }
}

// ---- For images without the game's own code, which alone knows the endings of its pictures' names ----

/// Not 0: the second set of pictures, which are added to what lies behind them.
constexpr Ptr<const u32> flame_picture_set{0x21AF3C};

/// How the names of pictures begin, in both sets. In level 12 orange flames have the green ones.
constexpr Text orange_flame_picture{0x20C088, "sprite_1a_"};
constexpr Text green_flame_picture{0x20C0A4, "sprite_3a_"};
constexpr Text second_green_flame_picture{0x20C0DC, "sprite_3b_"};
constexpr Text blue_flame_picture{0x20C0FC, "sprite_2a_"};
constexpr Text second_blue_flame_picture{0x20C114, "sprite_2b_"};

static Ptr<char> picture_name(const Variant& variant) {
    const bool has_second_set = *flame_picture_set != 0;
    // Compares addresses, so the argument must be an entry of variants itself; a copy would be
    // taken for green.
    const bool is_first = &variant == variants;
    if (&variant == variants + 1) {
        return has_second_set ? second_blue_flame_picture : blue_flame_picture;
    }
    if (is_first && *current_level != Level::bounce_lesson) {
        return has_second_set ? Text{0x20C0BC, "flame "} : orange_flame_picture;
    }
    return has_second_set ? second_green_flame_picture : green_flame_picture;
}

static void load_pictures(const Variant& variant) {
    const BlendMode blend_mode = *flame_picture_set ? BlendMode::add : BlendMode::blend;
    for (u32 i = 0; i < picture_count; ++i) {
        // Two digits in each case: 7 gives 07 and 11 gives 11, so a blue picture of the first set
        // is called sprite_2a_07.tga.
        const std::string number{static_cast<char>('0' + i / 10), static_cast<char>('0' + i % 10)};
        const GuestText name(picture_name(variant).get() + number + Text{0x20C07C, ".tga"}.get());
        effect_material_init(variant.pictures[i], name, blend_mode);
    }
}

template <int index>
static Ptr<TorchFlames> create(Ptr<char> name) {
    const Variant& variant = variants[index];
    const auto effect = effect_create<TorchFlames>(name, variant.node_type);
    if (!effect) {
        return nullptr;
    }
    // Counted only after the null test, to match torch_flames_destroy. The first flame of a colour
    // loads the pictures, so the level and picture set of that moment hold for later ones until
    // the last of that colour is gone.
    if ((*variant.count)++ == 0) {
        load_pictures(variant);
    }
    if ((*flame_light_users)++ == 0) {
        *flame_light = flame_light_create();
    }
    effect->update = torch_flames_update;
    // A random start, so that flames created together do not all begin at the same phase.
    effect->phase = static_cast<f32>(random_f32());
    effect->size = 1000;
    effect->phase_rate = 1;
    effect->flame_flags = variant.flags;
    return effect;
}
GUEST_SUBSTITUTE(sub_000F9C60, create<0>);
GUEST_SUBSTITUTE(sub_000FA060, create<1>);
GUEST_SUBSTITUTE(sub_000FA400, create<2>);

}  // namespace title
