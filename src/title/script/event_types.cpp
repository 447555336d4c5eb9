// The event-type file names the kinds of events. Code knows them by name, too, and notes the number of each.
#include "title/script/event_types.h"

#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/files/grammar_parser.h"
#include "title/level_files/definition_grammars_texts.h"
#include "title/level_files/level_object_loader.h"
#include "title/script/event_bindings.h"
#include "title/script/event_timer_polls.h"
#include "title/script/event_types_texts.h"
#include "title/script/event_volume_polls.h"
#include "title/script/event_volumes.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr Ptr<char> name_keyword{0x204320};
constexpr Ptr<char> task_panel_event_name{0x20256C};
constexpr Ptr<char> light_spell_event_name{0x203FA0};
constexpr Ptr<char> knock_back_spell_event_name{0x203F44};
constexpr Ptr<char> fire_spell_event_name{0x203F38};
constexpr Ptr<char> cutting_spell_event_name{0x203F2C};

struct KnownType {
    Ptr<char> name;
    Ptr<u32> index;
    AnyCallback poll = nullptr;
};

std::span<const KnownType> known_types() {
    static const KnownType types[] = {
        {hero_near_event_name, hero_near_event, event_poll_hero_near},
        {hero_far_event_name, hero_far_event, event_poll_hero_far},
        {event_type_3_name, event_type_3},
        {hit_event_name, hit_event},
        {health_gone_event_name, health_gone_event, event_poll_value_empty},
        {event_type_6_name, event_type_6},
        {event_type_7_name, event_type_7},
        {timer_event_name, timer_event, event_poll_timer},
        {animation_frame_event_name, animation_frame_event, event_poll_animation_frame},
        {item_collected_event_name, item_collected_event},
        {target_match_event_name, target_match_event, event_poll_target_match},
        {item_taken_event_name, item_taken_event},
        {event_type_13_name, event_type_13},
        {event_type_14_name, event_type_14},
        {volume_inside_event_name, volume_inside_event, event_poll_volume_inside},
        {event_type_16_name, event_type_16},
        {action_near_object_event_name, action_near_object_event},
        {action_in_volume_event_name, action_in_volume_event},
        {silent_event_name, silent_event, empty_handler},
        {lift_lowered_event_name, lift_lowered_event},
        {lift_raised_event_name, lift_raised_event},
        {creature_spell_1_event_name, creature_spell_1_event},
        {event_type_23_name, event_type_23},
        {volume_outside_event_name, volume_outside_event, event_poll_volume_outside},
        {prompt_3_event_name, prompt_3_event, event_poll_prompt_3},
        {ledge_volume_event_name, ledge_volume_event, event_poll_ledge_volume},
        {vibration_zone_event_name, vibration_zone_event, event_poll_vibration_zone},
        {event_type_28_name, event_type_28},
        {flight_start_event_name, flight_start_event},
        {flight_end_event_name, flight_end_event},
        {event_type_31_name, event_type_31},
        {event_type_32_name, event_type_32},
        {event_type_33_name, event_type_33},
        {flight_target_lost_event_name, flight_target_lost_event},
        {guide_reached_event_name, guide_reached_event},
        {event_type_36_name, event_type_36},
        {event_type_37_name, event_type_37},
        {event_type_38_name, event_type_38},
        {event_type_39_name, event_type_39},
        {event_type_40_name, event_type_40},
        {event_type_41_name, event_type_41},
        {event_type_42_name, event_type_42},
        {event_type_43_name, event_type_43},
        {event_type_44_name, event_type_44},
        {event_type_45_name, event_type_45},
        {event_type_46_name, event_type_46},
        {event_type_47_name, event_type_47},
        {event_type_48_name, event_type_48},
        {event_type_49_name, event_type_49},
        {event_type_50_name, event_type_50},
        {event_type_51_name, event_type_51},
        {flight_bonus_event_name, flight_bonus_event},
        {event_type_53_name, event_type_53},
        {event_type_54_name, event_type_54},
        {event_type_55_name, event_type_55},
        {hoop_hit_event_name, hoop_hit_event},
        {hoop_missed_event_name, hoop_missed_event},
        {event_type_58_name, event_type_58},
        {prompt_6_event_name, prompt_6_event, event_poll_prompt_6},
        {hero_respawn_event_name, hero_respawn_event},
        {event_type_61_name, event_type_61},
        {light_spell_event_name, light_spell_event},
        {object_received_event_name, object_received_event},
        {creature_spell_5_event_name, creature_spell_5_event},
        {creature_spell_5_second_event_name, creature_spell_5_second_event},
        {door_passage_event_name, door_passage_event},
        {worn_down_event_name, worn_down_event},
        {knock_back_spell_event_name, knock_back_spell_event},
        {fire_spell_event_name, fire_spell_event},
        {cutting_spell_event_name, cutting_spell_event},
        {event_type_71_name, event_type_71},
        {event_type_72_name, event_type_72},
        {event_type_73_name, event_type_73},
        {task_panel_event_name, task_panel_event},
        {event_type_75_name, event_type_75},
        {ride_forward_event_name, ride_forward_event},
        {ride_back_event_name, ride_back_event},
        {encounter_hit_event_name, encounter_hit_event},
        {event_type_79_name, event_type_79},
        {spell_cast_event_name, spell_cast_event},
        {item_filled_event_name, item_filled_event},
        {patrol_alert_event_name, patrol_alert_event},
        {board_won_event_name, board_won_event},
        {board_lost_event_name, board_lost_event},
        {event_type_85_name, event_type_85},
        {spell_release_event_name, spell_release_event},
        {event_type_87_name, hopper_caught_event},
        {patrol_search_event_name, patrol_search_event},
        {patrol_chase_event_name, patrol_chase_event},
        {patrol_return_event_name, patrol_return_event},
        {knock_down_over_event_name, knock_down_over_event},
        {event_type_92_name, event_type_92},
        {room_change_event_name, room_change_event},
        {hazard_box_event_name, hazard_box_event, event_poll_hazard_box},
        {support_change_event_name, support_change_event},
        {focus_marker_event_name, focus_marker_event},
        {camera_placed_event_name, camera_placed_event},
        {prompt_37_event_name, prompt_37_event, event_poll_prompt_37},
        {event_type_99_name, event_type_99},
    };
    return types;
}

bool is_named(const EventType& type, Ptr<char> name) {
    return text_compare(Ptr<const char>{guest::address_of(type.name)}, name) == 0;
}

}  // namespace

GUEST_FUNCTION(sub_00055300, event_definitions_load);
void event_definitions_load() {
    Ptr<GrammarSection> list;
    {
        const TemporaryMemory temporary;
        list = grammar_section_define(nullptr, event_list_section_name, event_types_reset, nullptr, {});
        grammar_section_define(list, event_section_name, event_type_append, nullptr,
                               {{name_keyword, grammar_copy_name}, {parameter_keyword, event_type_set_slot_kind}});
    }
    {
        const FileFolder folder(definition_folder);
        grammar_parse_section(event_type_file, list, nullptr);
    }
    grammar_section_destroy(list);
    for (const KnownType& type : known_types()) {
        *type.index = event_type_find(type.name, type.poll);
    }
}

GUEST_FUNCTION(sub_00053D90, event_types_reset);
Ptr<void> event_types_reset(Ptr<void>) {
    heap_free(*event_types);
    *event_types = nullptr;
    *event_type_count = 0;
    return nullptr;
}

GUEST_FUNCTION(sub_00053DA0, event_type_append);
Ptr<EventType> event_type_append(Ptr<void>) {
    const auto types = heap_resize(*event_types, (*event_type_count + 1) * sizeof(EventType), 1, true).as<EventType>();
    if (!types) {
        return nullptr;
    }
    *event_types = types;
    const Ptr<EventType> type = types + (*event_type_count)++;
    *type = {};
    return type;
}

GRAMMAR_KEYWORD(sub_00053DE0, event_type_set_slot_kind);
void event_type_set_slot_kind(Ptr<EventType> type, s32 number, Ptr<char> kind) {
    constexpr Ptr<char> words[] = {number_kind_word, text_kind_word, third_kind_word, fourth_kind_word};
    if (number < 1 || number > static_cast<s32>(std::size(type->slot_kinds))) {
        return;  // events have two parameters
    }
    type->slot_count = std::max(type->slot_count, static_cast<u32>(number));
    const auto word = std::ranges::find_if(words, [&](Ptr<char> each) { return text_compare(each, kind) == 0; });
    if (word != std::end(words)) {
        type->slot_kinds[number - 1] = static_cast<s32>(word - words);
    }
}

GUEST_FUNCTION(sub_000540B0, event_type_find);
u32 event_type_find(Ptr<char> name, AnyCallback poll) {
    for (u32 i = 0; i < *event_type_count; ++i) {
        EventType& type = (*event_types)[i];
        if (is_named(type, name)) {
            if (poll) {
                type.poll = poll.as<void(Ptr<EventBinding>)>();
            }
            return i;
        }
    }
    return 0;
}

GUEST_FUNCTION(sub_00054110, event_type_get_slot_kind);
s32 event_type_get_slot_kind(u32 type, u32 slot) {
    return type < *event_type_count && slot < std::size(EventType{}.slot_kinds) ? (*event_types)[type].slot_kinds[slot]
                                                                                : -1;
}

}  // namespace title
