// Effects that exist before anybody casts a spell, so that none has to be made in the middle of play.
#include "title/spells/named_effects.h"

#include <algorithm>
#include <string>

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

namespace {

// Keeps two sets of six effects. The prepared ones are created and destroyed here and are fetched
// by index. The others belong to the level: the update finds them by name, and borrowing and
// returning just set and clear a mark beside the pointer. After a reset nothing can be borrowed
// until the update has found something.
constexpr u32 placed_count = 6;

constexpr Text prepared_effect_class{0x20C894, "spark"};         // effect class; of the first four prepared effects
constexpr Text third_prepared_effect_name{0x20C884, "third"};    // also of the fifth one
constexpr Text fourth_prepared_effect_name{0x20C87C, "fourth"};  // also of the sixth one

/// In the order in which they are made.
constexpr struct {
    // Index into prepared_effects, apart from the order of creation. The numbers 0 to 5 occur once
    // each, so no entry overwrites another and the release reaches them all.
    u32 place;
    Ptr<char> effect_class;
    Ptr<char> name;
} prepared[] = {
    {5, prepared_effect_class, Text{0x20C8A4, "first"}},     {1, prepared_effect_class, Text{0x20C88C, "second"}},
    {3, prepared_effect_class, third_prepared_effect_name},  {4, prepared_effect_class, fourth_prepared_effect_name},
    {2, Text{0x20C86C, "ring"}, third_prepared_effect_name}, {0, Text{0x20A3EC, "glow"}, fourth_prepared_effect_name},
};

// The position here is also the index into found_effects and found_effects_are_lent. It sets the
// order of lending as well: with all six free, "lent effect 1" goes first and "lent effect 4"
// next.
constexpr Ptr<char> placed_names[] = {found_effect_1_name,
                                      Text{0x20C908, "lent effect 4"},
                                      Text{0x20C8F4, "lent effect 3"},
                                      Text{0x20C8E0, "lent effect 2"},
                                      Text{0x20C8CC, "lent effect 5"},
                                      found_effect_6_name};

}  // namespace

// The places are overwritten without a look at what they hold, so effects of an earlier call must
// be released first.
GUEST_FUNCTION(sub_0013AD70, named_effects_create);
void named_effects_create() {
    for (const auto& [place, effect_class, name] : prepared) {
        prepared_effects[place] = effect_create_by_name(effect_class, name);
    }
}

GUEST_FUNCTION(sub_0013ADF0, named_effects_release);
void named_effects_release() {
    for (const auto& effect : prepared) {
        // The reference lets the place itself be set to null. Empty places are skipped, so a
        // second release does nothing.
        if (Ptr<EffectObject>& object = prepared_effects[effect.place]) {
            scene_frame_destroy(object);
            object = nullptr;
        }
    }
}

GUEST_FUNCTION(sub_0013AEE0, named_effect_get);
Ptr<EffectObject> named_effect_get(u32 index) {
    // The index is not the place: 0 gives the effect named "second", 1 "first", 2 "fourth" and 3
    // "third". Places 2 and 0 are reached through the two functions below.
    constexpr u32 places[] = {1, 5, 4, 3};
    return index < std::size(places) ? prepared_effects[places[index]] : nullptr;
}

GUEST_FUNCTION(sub_0013AF20, named_effect_get_fifth);
Ptr<EffectObject> named_effect_get_fifth() {
    return prepared_effects[2];
}

GUEST_FUNCTION(sub_0013AF30, named_effect_get_sixth);
Ptr<EffectObject> named_effect_get_sixth() {
    return prepared_effects[0];
}

// The prefix is joined on here, so "lent effect 4" is looked up as "effects.lent effect 4". The
// name is read at once and must not be null.
GUEST_FUNCTION(sub_0013AE40, named_effect_find_frame);
Ptr<SceneFrame> named_effect_find_frame(Ptr<char> name) {
    const GuestText full_name(&*placed_effect_prefix + std::string(&*name));
    const Ptr<NamedObject> object = named_object_find(full_name);
    return object ? object->frame : nullptr;
}

constexpr Array<Ptr<EffectObject>, 6> found_effects{held<0x355AE8>};
// Not zero while the effect at the same index is lent.
constexpr Array<u32, 6> found_effects_are_lent{0x355B00};

// Forgets the pointers without destroying anything, since these effects were placed by the level
// and not made here.
GUEST_FUNCTION(sub_0013AF40, named_effects_reset);
void named_effects_reset() {
    for (u32 i = 0; i < placed_count; ++i) {
        found_effects[i] = nullptr;
        found_effects_are_lent[i] = 0;
    }
}

GUEST_FUNCTION(sub_0013AF80, named_effects_update);
void named_effects_update() {
    for (u32 i = 0; i < placed_count; ++i) {
        if (!found_effects[i]) {
            found_effects[i] = named_effect_find_frame(placed_names[i]).as<EffectObject>();
            found_effects_are_lent[i] = 0;  // a former one may have gone with its level while it was
        }
    }
}

// Lends the first free effect in the order of placed_names and marks it, so that the next call
// passes it over until named_effect_return clears the mark.
GUEST_FUNCTION(sub_0013B030, named_effect_borrow);
Ptr<EffectObject> named_effect_borrow(u32 variant) {
    for (u32 i = 0; i < placed_count; ++i) {
        if (found_effects[i] && !found_effects_are_lent[i]) {
            found_effects_are_lent[i] = 1;
            effect_object_set_parameter(found_effects[i], 0, static_cast<s32>(variant));
            return found_effects[i];
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0013B080, named_effect_return);
void named_effect_return(Ptr<EffectObject> effect) {
    for (u32 i = 0; i < placed_count; ++i) {
        // A pointer that is not among the six changes nothing. Null matches the empty places,
        // whose marks do not matter because borrowing skips them.
        if (found_effects[i] == effect) {
            found_effects_are_lent[i] = 0;
        }
    }
}

u32 named_effect_count_free() {
    u32 count = 0;
    for (u32 i = 0; i < placed_count; ++i) {
        // The same test as in named_effect_borrow, adding 1 or 0, so the count is 0 exactly when
        // borrowing would give null.
        count += found_effects[i] && !found_effects_are_lent[i];
    }
    return count;
}

}  // namespace title
