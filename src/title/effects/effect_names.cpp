// The names of effect classes, and which effects a level leaves out.
#include "title/effects/effect_names.h"

#include <algorithm>
#include <cstring>
#include <span>

#include "title/effects/classes/effect_b86_ray_burst.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names_texts.h"
#include "title/levels/tracked_instances_texts.h"
#include "title/spells/named_effects_texts.h"
#include "title/system/game_state.h"
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

namespace title {

using Name = Ptr<char>;

/// Classes that are made as another one. Each replacement counts for those below it.
static constexpr struct {
    Name name;
    Name replacement;
} replacements[] = {
    {replaced_effect_class_1, replacing_effect_name}, {replaced_effect_class_2, replacing_effect_name},
    {replaced_effect_class_3, effect_class_for_3},    {replaced_effect_class_4, duel_effect_class_1},
    {replaced_effect_class_5, duel_effect_class_4},   {replaced_effect_class_6, effect_class_for_6},
};

// Classes that only some levels show.
static constexpr Name hidden_classes[] = {hidden_effect_class_1, hidden_effect_class_2, hidden_effect_class_3,
                                          hidden_effect_class_4};
static constexpr Name duel_classes[] = {duel_effect_class_1, duel_effect_class_2, duel_effect_class_3,
                                        duel_effect_class_4, duel_effect_class_5};

// What single levels leave out besides: classes, and effects by their own names.
static constexpr Name day_classes[] = {limited_effect_class_2};
static constexpr Name day_effects[] = {hidden_effect_1, hidden_effect_2, hidden_effect_3, hidden_effect_4};
static constexpr Name lesson_classes[] = {limited_effect_class_1, limited_effect_class_2, limited_effect_class_3};
static constexpr Name light_lesson_classes[] = {limited_effect_class_1, limited_effect_class_3};
static constexpr Name light_lesson_effects[] = {level_9_hidden_effect};
static constexpr Name bounce_lesson_effects[] = {level_12_hidden_effect};
static constexpr Name cutting_lesson_effects[] = {level_16_hidden_effect};
static constexpr Name flight_classes[] = {
    limited_effect_class_1,   limited_effect_class_2,  limited_effect_class_3,      level_27_hidden_class_1,
    level_27_hidden_class_2,  limited_effect_class_4,  level_27_hidden_class_3,     level_27_hidden_class_4,
    level_27_hidden_class_5,  level_27_hidden_class_6, level_27_hidden_class_7,     tracked_room_name,
    level_27_hidden_class_8,  level_27_hidden_class_9, level_27_hidden_class_10,    level_27_hidden_class_11,
    level_27_hidden_class_12, child_effect_class,      level_27_hidden_class_13,    level_27_hidden_class_14,
    level_27_hidden_class_15, prepared_effect_class,   fifth_prepared_effect_class, glow_class_name};
static constexpr Name duel_limited_classes[] = {limited_effect_class_1, limited_effect_class_2, limited_effect_class_3,
                                                limited_effect_class_4, limited_effect_class_5};
static constexpr Name duel_effects[] = {
    duel_hidden_effect_1,  duel_hidden_effect_2,  duel_hidden_effect_3,  duel_hidden_effect_4,  duel_hidden_effect_5,
    duel_hidden_effect_6,  duel_hidden_effect_7,  duel_hidden_effect_8,  duel_hidden_effect_9,  duel_hidden_effect_10,
    duel_hidden_effect_11, duel_hidden_effect_12, duel_hidden_effect_13, duel_hidden_effect_14, duel_hidden_effect_15,
    duel_hidden_effect_16, duel_hidden_effect_17, duel_hidden_effect_18, duel_hidden_effect_19};

struct LeftOut {
    std::span<const Name> classes;
    std::span<const Name> effects;
};

static LeftOut left_out_in(Level level) {
    switch (u32{level}) {
        case Levels::day_0:
            return {{}, bounce_lesson_effects};
        case Levels::light_lesson:
            return {light_lesson_classes, light_lesson_effects};
        case Levels::bounce_lesson:
            return {lesson_classes, bounce_lesson_effects};
        case Levels::cutting_lesson:
            return {std::span(lesson_classes).first(2), cutting_lesson_effects};
        case Levels::fire_lesson:
            return {std::span(lesson_classes).first(2), bounce_lesson_effects};
        case Levels::winglock_flight:
            return {flight_classes, {}};
        case Levels::beam_duel:
        case Levels::beam_duel_2:
        case Levels::beam_duel_cutscene:
        case Levels::beam_duel_cutscene_2:
            return {duel_limited_classes, duel_effects};
        case Levels::night_0:
        case Levels::day_1:
        case Levels::night_1:
        case Levels::day_2:
        case Levels::night_2:
        case Levels::day_3:
        case Levels::night_3:
        case 18:
        case Levels::day_4:
        case Levels::night_4:
        case 22:
        case Levels::day_5:
        case Levels::night_5:
        case Levels::day_6:
            return {day_classes, day_effects};
        default:
            return {};
    }
}

static bool is_one_of(Name name, std::span<const Name> names) {
    return std::ranges::any_of(names, [&](Name other) { return text_compare(name, other) == 0; });
}

static bool is_shown(Name class_name, Name instance_name) {
    const Level level = *current_level;
    const LeftOut left_out = left_out_in(level);
    if (is_one_of(class_name, left_out.classes) || is_one_of(instance_name, left_out.effects)) {
        return false;
    }
    if (left_out.effects.data() == day_effects && text_compare_start(instance_name, hidden_effect_prefix, 22) == 0) {
        return false;
    }
    const bool is_duel = left_out.effects.data() == duel_effects;
    return (level == Levels::day_0 || !is_one_of(class_name, hidden_classes)) &&
           (is_duel || !is_one_of(class_name, duel_classes));
}

/// The class name to look up: one that no class has where the effect must not be shown.
static Name effect_name_remap(Name class_name, Name instance_name) {
    for (const auto& [name, replacement] : replacements) {
        if (text_compare(class_name, name) == 0) {
            class_name = replacement;
        }
    }
    return is_shown(class_name, instance_name) ? class_name : replacing_effect_name;
}
GUEST_REGISTERS(sub_0013CF30, effect_name_remap, EAX, EDI)

GUEST_FUNCTION(sub_000E4F10, effect_create_by_class_name)
Ptr<EffectObject> effect_create_by_class_name(Ptr<char> class_name, Ptr<char> instance_name) {
    constexpr u32 level_with_second_class = 53;
    const bool is_replaced =
        text_compare(class_name, replaced_effect_name_1) == 0 ||
        (*current_level != level_with_second_class && text_compare(class_name, replaced_effect_name_2) == 0);
    const Ptr<EffectNameEntry> entry = effect_name_list_find(is_replaced ? replacing_effect_name : class_name);
    return entry ? entry->create(instance_name) : nullptr;
}

GUEST_FUNCTION(sub_0013D750, effect_create_by_name)
Ptr<EffectObject> effect_create_by_name(Ptr<char> class_name, Ptr<char> instance_name) {
    const Ptr<EffectNameEntry> entry = effect_name_list_find(effect_name_remap(class_name, instance_name));
    const Ptr<EffectObject> effect = entry ? entry->create(instance_name) : nullptr;
    if (effect) {
        effect_object_reset(effect);
    }
    return effect;
}

GUEST_FUNCTION(sub_0013F970, effect_name_list_reset)
void effect_name_list_reset() {
    *first_effect_name = nullptr;
}

GUEST_FUNCTION(sub_0013F980, effect_name_list_add)
Ptr<EffectNameEntry> effect_name_list_add(Ptr<EffectNameEntry> entry) {
    Ptr<EffectNameEntry>* end = &*first_effect_name;
    for (; *end; end = &(*end)->next) {
        if (std::strcmp(&*(*end)->name, &*entry->name) == 0) {
            return nullptr;
        }
    }
    std::memset(entry->unknown_8, 0, sizeof(entry->unknown_8));
    entry->next = nullptr;
    return *end = entry;
}

GUEST_FUNCTION(sub_0013FA00, effect_name_list_find)
Ptr<EffectNameEntry> effect_name_list_find(Ptr<char> name) {
    Ptr<EffectNameEntry> entry = *first_effect_name;
    while (entry && text_compare(name, entry->name) != 0) {
        entry = entry->next;
    }
    return entry;
}

}  // namespace title
