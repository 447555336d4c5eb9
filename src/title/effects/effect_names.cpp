// The names of effect classes, and which effects a level leaves out.
#include "title/effects/effect_names.h"

#include <algorithm>
#include <cstring>
#include <span>

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

using Name = Ptr<char>;

static constexpr Name stand_in_class{0x20A83C};  // made where a level must not show an effect

// Names of classes and effects, by the places of their texts in the image.

/// Classes that are made as another one. Each replacement counts for those below it.
static constexpr struct {
    // Names are compared by text, not by address, so a class name from elsewhere matches as well.
    u32 name;
    u32 replacement;
} replacements[] = {{0x20CF64, 0x20A83C}, {0x20CCD0, 0x20A83C}, {0x20CDFC, 0x20CDC4},
                    {0x20CE70, 0x20CC90}, {0x20CCA0, 0x20CC7C}, {0x20D244, 0x20CB7C}};

// Classes that only some levels show.
static constexpr u32 hidden_classes[] = {0x20CE88, 0x20CD14, 0x20CD08, 0x20CB30};
static constexpr u32 duel_classes[] = {0x20CC90, 0x20CCF8, 0x20CD3C, 0x20CC7C, 0x20CBE0};

// What single levels leave out besides: classes, and effects by their own names.
static constexpr u32 day_classes[] = {0x20CD9C};
// The address of this array also marks the hub case in is_shown, which then applies the name
// prefix. A level that returns this array gets the prefix rule with it.
static constexpr u32 day_effects[] = {0x20D1FC, 0x20D1DC, 0x20D1BC, 0x20D19C};
// The order matters: the cutting and fire lessons take only the first two entries, so a class for
// the bounce lesson alone belongs after them.
static constexpr u32 lesson_classes[] = {0x20CEB8, 0x20CD9C, 0x20CEE8};
static constexpr u32 light_lesson_classes[] = {0x20CEB8, 0x20CEE8};
static constexpr u32 light_lesson_effects[] = {0x20D178};
static constexpr u32 bounce_lesson_effects[] = {0x20D18C};
static constexpr u32 cutting_lesson_effects[] = {0x20D168};
static constexpr u32 flight_classes[] = {0x20CEB8, 0x20CD9C, 0x20CEE8, 0x20CF58, 0x20CF4C, 0x20CF34,
                                         0x20CF2C, 0x20CF20, 0x20CF10, 0x20CF00, 0x20CEF4, 0x209A5C,
                                         0x20CED8, 0x20CEC8, 0x20CE7C, 0x20CE60, 0x20CE54, 0x20C2EC,
                                         0x20CE38, 0x20CC58, 0x20CB9C, 0x20C894, 0x20C86C, 0x20A3EC};
static constexpr u32 duel_limited_classes[] = {0x20CEB8, 0x20CD9C, 0x20CEE8, 0x20CF34, 0x20CEA8};
// The address of this array tells is_shown that the level has duel scenery, which is what lets
// duel_classes through.
static constexpr u32 duel_effects[] = {0x20D14C, 0x20D134, 0x20D118, 0x20D100, 0x20D0E8, 0x20D0C8, 0x20D0AC,
                                       0x20D094, 0x20D078, 0x20D05C, 0x20D044, 0x20D02C, 0x20D010, 0x20CFF8,
                                       0x20CFE4, 0x20CFC8, 0x20CFA8, 0x20CF88, 0x20CF6C};

// Both are views of the static arrays above, so a result stays valid after the function returns.
// An empty span leaves nothing out.
struct LeftOut {
    std::span<const u32> classes;
    std::span<const u32> effects;
};

static LeftOut left_out_in_level() {
    // Levels named here are settled before the duel and hub tests, so those two count only for the
    // remaining ones. Of the two, duel scenery goes first.
    switch (*current_level) {
        case Level::day_0:
            return {{}, bounce_lesson_effects};
        case Level::light_lesson:
            return {light_lesson_classes, light_lesson_effects};
        case Level::bounce_lesson:
            return {lesson_classes, bounce_lesson_effects};
        case Level::cutting_lesson:
            return {std::span(lesson_classes).first(2), cutting_lesson_effects};
        case Level::fire_lesson:
            return {std::span(lesson_classes).first(2), bounce_lesson_effects};
        case Level::winglock_flight:
            return {flight_classes, {}};
        default:
            return level_has_duel_scenery() ? LeftOut{duel_limited_classes, duel_effects}
                   : level_is_in_hub()      ? LeftOut{day_classes, day_effects}
                                            : LeftOut{};
    }
}

static bool is_one_of(Name name, std::span<const u32> names) {
    return std::ranges::any_of(names, [&](u32 other) { return text_equals(name, Name{other}); });
}

static bool is_shown(Name class_name, Name instance_name) {
    constexpr Name hidden_prefix{0x20D22C};
    const LeftOut left_out = left_out_in_level();
    // The class name arrives here with its replacement already made, so the lists must hold the
    // names after replacement.
    if (is_one_of(class_name, left_out.classes) || is_one_of(instance_name, left_out.effects)) {
        return false;
    }
    // Only the first 22 characters count, which covers a whole family of effect names with one
    // entry.
    if (left_out.effects.data() == day_effects && text_compare_start(instance_name, hidden_prefix, 22) == 0) {
        return false;
    }
    const bool is_duel = left_out.effects.data() == duel_effects;
    // Two independent conditions: hidden_classes need day_0, and duel_classes need duel scenery.
    // In day_0 the duel classes therefore stay hidden, since its effects come from another array.
    return (*current_level == Level::day_0 || !is_one_of(class_name, hidden_classes)) &&
           (is_duel || !is_one_of(class_name, duel_classes));
}

/// The class name to look up: one that no class has where the effect must not be shown.
static Name effect_name_remap(Name class_name, Name instance_name) {
    // The loop goes on after a match, so a replaced name is compared with the rows below as well.
    for (const auto& [name, replacement] : replacements) {
        if (text_equals(class_name, Name{name})) {
            class_name = Name{replacement};
        }
    }
    // A replacement can itself be hidden: 0x20CE70 becomes 0x20CC90, which is one of duel_classes,
    // so outside duel scenery the result is stand_in_class.
    return is_shown(class_name, instance_name) ? class_name : stand_in_class;
}
GUEST_REGISTERS(sub_0013CF30, effect_name_remap, EAX, EDI);

GUEST_FUNCTION(sub_000E4F10, effect_create_by_class_name);
Ptr<EffectObject> effect_create_by_class_name(Ptr<char> class_name, Ptr<char> instance_name) {
    constexpr Name first_class{0x20A814}, second_class{0x20A834};
    // This way of creating skips effect_name_remap, so neither the replacements table nor the
    // lists of the levels apply. The second class keeps its own name in the snow cutscene only.
    const bool is_replaced = text_equals(class_name, first_class) ||
                             (*current_level != Level::snow_cutscene && text_equals(class_name, second_class));
    const Ptr<EffectNameEntry> entry = effect_name_list_find(is_replaced ? stand_in_class : class_name);
    return entry ? entry->create(instance_name) : nullptr;
}

GUEST_FUNCTION(sub_0013D750, effect_create_by_name);
Ptr<EffectObject> effect_create_by_name(Ptr<char> class_name, Ptr<char> instance_name) {
    const Ptr<EffectNameEntry> entry = effect_name_list_find(effect_name_remap(class_name, instance_name));
    const Ptr<EffectObject> effect = entry ? entry->create(instance_name) : nullptr;
    if (effect) {
        // Only effects created through this function are reset here; effect_create_by_class_name
        // returns them as their create routine left them.
        effect_object_reset(effect);
    }
    return effect;
}

GUEST_FUNCTION(sub_0013F970, effect_name_list_reset);
void effect_name_list_reset() {
    *first_effect_name = nullptr;
}

GUEST_FUNCTION(sub_0013F980, effect_name_list_add);
Ptr<EffectNameEntry> effect_name_list_add(Ptr<EffectNameEntry> entry) {
    // Pointing at the link rather than the entry makes the empty list an ordinary case: the new
    // entry goes into the head or into the last next in the same way.
    Ptr<EffectNameEntry>* end = &*first_effect_name;
    for (; *end; end = &(*end)->next) {
        // This comparison is exact, while the lookup ignores case. Adding a listed entry again
        // also ends here, which keeps the list from being linked into a loop.
        if (std::strcmp(&*(*end)->name, &*entry->name) == 0) {
            return nullptr;
        }
    }
    // The entry is written to only once it is sure to be listed; a refused one stays unchanged.
    std::memset(entry->unknown_8, 0, sizeof(entry->unknown_8));
    entry->next = nullptr;
    // The caller's entry itself is linked, not a copy, so it must stay in place until it is
    // removed.
    return *end = entry;
}

void effect_name_list_remove(Ptr<EffectNameEntry> entry) {
    for (Ptr<EffectNameEntry>* link = &*first_effect_name; *link; link = &(*link)->next) {
        // Entries are matched by address, so another entry of the same name is not taken out. One
        // that is not listed changes nothing.
        if (*link == entry) {
            *link = entry->next;
            return;
        }
    }
}

GUEST_FUNCTION(sub_0013FA00, effect_name_list_find);
Ptr<EffectNameEntry> effect_name_list_find(Ptr<char> name) {
    Ptr<EffectNameEntry> entry = *first_effect_name;
    // The search goes in the order of adding, so of names that differ only in case the one added
    // first is found.
    while (entry && !text_equals(name, entry->name)) {
        entry = entry->next;
    }
    return entry;
}

}  // namespace title
