// Flames of torches and fires. All of a variant share twelve pictures, and all together one light, which follows the
// hero.
#include "title/effects/classes/effect_a11_flip_books.h"

#include <algorithm>
#include <string>

#include "guest/substitute.h"
#include "title/effects/classes/effect_a11_flip_books_drawing.h"
#include "title/effects/classes/effect_a11_flip_books_lights.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/maths/random_numbers.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Manages three variants of one flame effect through a table of their node types, counts and
// pictures. Registering must come first, as it provides the node types and zeroes the counts that
// creation relies on. The first effect of a variant loads its pictures and the first of all
// creates the light; destruction undoes both in the same way. An effect is a single sprite until
// an element is added, and from then on the setters for size and flags work on its elements.
constexpr u32 picture_count = 12;

// The pointers lead to state outside the table, so the table stays constant while types and counts
// change.
struct Variant {
    Ptr<u32> node_type;
    Ptr<u32> count;  // of living effects
    Ptr<EffectMaterial> pictures;
    u16 flags;
};

constexpr u16 shown = EffectA11::shows_in_group_a | EffectA11::shows_in_group_b;
// The order matters: variant_of and create pick entries by index, and picture_name compares their
// addresses.
constexpr Variant variants[] = {
    {effect_a11_type_1, effect_a11_count_1, sprite_pictures_1, shown},
    {effect_a11_type_2, effect_a11_count_2, sprite_pictures_2, shown | EffectA11::is_variant_2},
    {effect_a11_type_3, effect_a11_count_3, sprite_pictures_3, shown | EffectA11::is_variant_3},
};

// Reads the variant back from the effect's own flags; with neither variant bit set it is entry 0.
// These bits must stay as creation set them, or destruction would lower the wrong count and
// release the wrong pictures.
const Variant& variant_of(const EffectA11& effect) {
    return variants[effect.sprite_flags & EffectA11::is_variant_2   ? 1
                    : effect.sprite_flags & EffectA11::is_variant_3 ? 2
                                                                    : 0];
}

std::span<EffectMaterial> pictures_of(const Variant& variant) {
    return items(variant.pictures, picture_count);
}

}  // namespace

Ptr<EffectMaterial> effect_a11_pictures(const EffectA11& effect) {
    return variant_of(effect).pictures;
}

bool effect_a11_is_one(Ptr<SceneFrame> frame) {
    return std::ranges::any_of(variants, [=](const Variant& variant) { return frame->type == *variant.node_type; });
}

GUEST_FUNCTION(sub_000FC5D0, effect_a11_register)
void effect_a11_register() {
    // Only the first user sets things up; a repeat would zero the counts while effects are alive.
    if ((*effect_a11_users)++ > 0) {
        return;
    }
    for (const Variant& variant : variants) {
        *variant.node_type = node_type_register({.draw = effect_a11_draw, .destroy = effect_a11_destroy});
        *variant.count = 0;
    }
    effect_a11_lights_clear();
    *sprite_light_users = 0;
    *sprite_speed = 1;
}

GUEST_FUNCTION(sub_000FC6A0, effect_a11_unregister)
void effect_a11_unregister() {
    // The test for 0 keeps a surplus call from wrapping the unsigned count.
    if (*effect_a11_users == 0 || --*effect_a11_users > 0) {
        return;
    }
    effect_a11_lights_release();
    for (const Variant& variant : variants) {
        node_type_release(*variant.node_type);
    }
}

GUEST_FUNCTION(sub_000FA8B0, effect_a11_destroy)
void effect_a11_destroy(Ptr<EffectA11> effect) {
    const Variant& variant = variant_of(*effect);
    // Pictures belong to one variant, so they go with its last effect even if other variants live
    // on.
    if (--*variant.count == 0) {
        std::ranges::for_each(pictures_of(variant), effect_material_release);
    }
    // The light is counted across all three variants, unlike the pictures.
    if (--*sprite_light_users == 0) {
        scene_frame_destroy(*sprite_light);
        *sprite_light = nullptr;
    }
    heap_free(effect->elements);
    effect->elements = nullptr;
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_000F9BE0, effect_a11_update)
void effect_a11_update(Ptr<EffectA11> effect) {
    // Only a single sprite fades. A finished fade rests at 1, which ends the work here until
    // effect_a11_set_hidden sets it back to 0.
    if (effect->elements || !(effect->fade_progress < 1)) {
        return;
    }
    effect->fade_progress += *effect_frame_time;
    if (effect->fade_progress >= 1) {
        // A hidden sprite is marked off only when its fade ends, whereas an element is marked off
        // at once.
        if (effect->sprite_flags & EffectA11::hiding) {
            effect->sprite_flags |= EffectA11::is_off;
        }
        effect->sprite_flags &= ~(EffectA11::hiding | EffectA11::showing);
        effect->fade_progress = 1;
    }
}

// Returns the index of the new element, or the unchanged element count if there is no room.
// Callers can tell failure by comparing the count before and after.
GUEST_FUNCTION(sub_000FA7C0, effect_a11_add_element)
u32 effect_a11_add_element(Ptr<EffectA11> effect, const Vec3& position) {
    constexpr u32 growth = 10, limit = 0xFFFF;
    constexpr u16 usual_size = 1000;
    if (effect->element_count == effect->element_capacity) {
        // Room grows in steps of ten: from 0 to 10, then to 20 for the eleventh element. The
        // capacity is kept in 16 bits, so growing from 65530 to 65540 is refused.
        const u32 capacity = effect->element_capacity + growth;
        const u32 size = capacity * sizeof(EffectA11Element);
        const auto elements = capacity > limit   ? nullptr
                              : effect->elements ? heap_resize(effect->elements, size, 1, true)
                                                 : heap_allocate(size, 1, true);
        // Pointer and capacity are still the old ones here, so the elements already added stay
        // usable.
        if (!elements) {
            return effect->element_count;
        }
        effect->elements = elements.as<EffectA11Element>();
        effect->element_capacity = static_cast<u16>(capacity);
    }
    effect->elements[effect->element_count] = {position, usual_size, shown};
    return effect->element_count++;
}

GUEST_FUNCTION(sub_000FA890, effect_a11_has_elements)
bool effect_a11_has_elements(Ptr<EffectObject> effect) {
    return effect.as<EffectA11>()->element_count != 0;
}

// ---- Settings, of an element or of the single sprite ----

GUEST_FUNCTION(sub_000FBCE0, effect_a11_set_phase_rate)
void effect_a11_set_phase_rate(Ptr<EffectA11> effect, f32 rate) {
    // The rate belongs to the single sprite; once there are elements the call does nothing.
    if (!effect->element_count) {
        effect->phase_rate = rate;
    }
}

GUEST_FUNCTION(sub_000FBFB0, effect_a11_set_speed)
void effect_a11_set_speed(f32 factor) {
    *sprite_speed = factor;
}

GUEST_FUNCTION(sub_000FBD00, effect_a11_set_size)
void effect_a11_set_size(Ptr<EffectA11> effect, u32 element, f32 size) {
    // Sizes are kept as whole thousandths with the rest cut off: 1.5 becomes 1500. Sixteen bits
    // hold sizes up to 65.535.
    const auto thousandths = static_cast<u16>(static_cast<s32>(size * 1000));
    if (!effect->element_count) {
        effect->size = thousandths;
    } else if (element < effect->element_count) {
        effect->elements[element].size = thousandths;
    }
}

// Without elements the index is ignored and the single sprite changes. With elements, an index
// past the end changes nothing: with 3 elements, 2 is the last that counts. Any nonzero value
// switches the flag on.
template <u16 flag>
static void set_flag(Ptr<EffectA11> effect, u32 element, u32 on) {
    if (effect->element_count && element >= effect->element_count) {
        return;
    }
    u16& flags = effect->element_count ? effect->elements[element].flags : effect->sprite_flags;
    flags = static_cast<u16>(on ? flags | flag : flags & ~flag);
}

GUEST_FUNCTION(sub_000FBD40, effect_a11_set_upside_down)
void effect_a11_set_upside_down(Ptr<EffectA11> effect, u32 element, u32 on) {
    set_flag<EffectA11::hangs_down>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBD90, effect_a11_set_shown_by_flag_b)
void effect_a11_set_shown_by_flag_b(Ptr<EffectA11> effect, u32 element, u32 on) {
    set_flag<EffectA11::shows_in_group_b>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBDE0, effect_a11_set_shown_by_flag_a)
void effect_a11_set_shown_by_flag_a(Ptr<EffectA11> effect, u32 element, u32 on) {
    set_flag<EffectA11::shows_in_group_a>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBE30, effect_a11_set_unlit)
void effect_a11_set_unlit(Ptr<EffectA11> effect, u32 element, u32 on) {
    set_flag<EffectA11::lights_nothing>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBE80, effect_a11_set_flag_100)
void effect_a11_set_flag_100(Ptr<EffectA11> effect, u32 element, u32 on) {
    set_flag<0x100>(effect, element, on);
}

GUEST_FUNCTION(sub_000FBED0, effect_a11_set_hidden)
void effect_a11_set_hidden(Ptr<EffectA11> effect, u32 element, u32 hidden) {
    // The type check comes before any field of EffectA11 is written, since another kind of effect
    // may be passed.
    if (!effect || !effect_a11_is_one(effect)) {
        return;
    }
    effect->fade_progress = 0;
    if (!effect->element_count) {
        // The off mark is cleared for hiding too, as effect_a11_update sets it again once the fade
        // reaches 1. Clearing both fade flags lets a new request replace one still under way.
        effect->sprite_flags &= ~(EffectA11::is_off | EffectA11::hiding | EffectA11::showing);
        effect->sprite_flags |= hidden ? EffectA11::hiding : EffectA11::showing;
    } else if (element < effect->element_count) {
        effect->elements[element].flags &= ~(EffectA11::hiding | EffectA11::showing);
        set_flag<EffectA11::is_off>(effect, element, hidden);
    }
}

// ---- For images without the game's own code, which alone knows the endings of its pictures' names ----

static Ptr<char> picture_name(const Variant& variant) {
    const bool has_second_set = *sprite_picture_set != 0;
    const bool is_first = &variant == variants;
    if (&variant == variants + 1) {
        return has_second_set ? sprite_picture_2b : sprite_picture_2a;
    }
    // In the level bounce_lesson the first variant falls through to the pictures of the third.
    if (is_first && *current_level != Levels::bounce_lesson) {
        return has_second_set ? sprite_picture_1b : sprite_picture_1a;
    }
    return has_second_set ? sprite_picture_3b : sprite_picture_3a;
}

static void load_pictures(const Variant& variant) {
    const BlendMode blend_mode = *sprite_picture_set ? BlendModes::add : BlendModes::blend;
    for (u32 i = 0; i < picture_count; ++i) {
        // Picture names carry two digits, from 00 to 11: 7 gives "07" and 11 gives "11".
        const std::string number{static_cast<char>('0' + i / 10), static_cast<char>('0' + i % 10)};
        const GuestText name(picture_name(variant).get() + number + sprite_picture_ending.get());
        effect_material_init(variant.pictures[i], name, blend_mode);
    }
}

// Creates an effect of the variant at the given index. Nothing is counted until the effect exists,
// so a failed creation needs no matching destruction.
template <int index>
static Ptr<EffectA11> create(Ptr<char> name) {
    const Variant& variant = variants[index];
    const auto effect = effect_create<EffectA11>(name, variant.node_type);
    if (!effect) {
        return nullptr;
    }
    // The count before the increment tells whether this is the variant's first living effect.
    if ((*variant.count)++ == 0) {
        load_pictures(variant);
    }
    if ((*sprite_light_users)++ == 0) {
        *sprite_light = effect_a11_light_create();
    }
    effect->update = effect_a11_update;
    // A random start keeps flames that share the same pictures from running in step.
    effect->phase = static_cast<f32>(random_f32());
    effect->size = 1000;
    effect->phase_rate = 1;
    // Carries the variant bits by which variant_of later finds this table entry.
    effect->sprite_flags = variant.flags;
    return effect;
}
GUEST_SUBSTITUTE(sub_000F9C60, create<0>)
GUEST_SUBSTITUTE(sub_000FA060, create<1>)
GUEST_SUBSTITUTE(sub_000FA400, create<2>)

}  // namespace title
