// The event-type file names the kinds of events. Code knows them by name, too, and notes the number of each.
#include "title/script/event_types.h"

#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/files/grammar_parser.h"
#include "title/level_files/definition_grammars.h"
#include "title/level_files/level_object_loader.h"
#include "title/script/event_bindings.h"
#include "title/script/event_timer_polls.h"
#include "title/script/event_volume_polls.h"
#include "title/script/event_volumes.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Builds the table of event types from a definition file and links it to the code. Loading defines
// a grammar whose handlers empty the table, append one zeroed entry per event section and fill in
// its name and parameter kinds. After parsing, each type known to the code is looked up by name;
// its index goes to a fixed address and its poll routine, if it has one, into the entry. The table
// pointer and count are shared by all these steps, and event_pass_poll_object later picks the
// routine by a binding's type.
constexpr Text name_keyword{0x204320, "name"};

// Joins a name from the file to the address that receives its index and to an optional poll
// routine. Types without a routine are not looked for in the event pass.
struct KnownType {
    Ptr<char> name;
    Ptr<u32> index;  // where code finds its number; what has only an address here, nobody reads
    AnyCallback poll = nullptr;
};

// The order here carries no meaning, because entries are matched by name and the index comes from
// the order in the file. A name must equal the one in the file, or event_type_find yields 0 and
// attaches nothing. The array is static, so the returned span stays valid after the call.
std::span<const KnownType> known_types() {
    static const KnownType types[] = {
        {Text{0x2042FC, "hero near"}, hero_near_event, event_poll_hero_near},
        {Text{0x2042EC, "hero far"}, hero_far_event, event_poll_hero_far},
        {Text{0x2042E0, "event 3"}, Ptr<u32>{0x331948}},
        {Text{0x2042DC, "hit"}, hit_event},
        {Text{0x2042D4, "health"}, health_gone_event, event_poll_value_empty},
        {Text{0x2042C8, "event 6"}, Ptr<u32>{0x33193C}},
        {Text{0x2042BC, "event 7"}, Ptr<u32>{0x331A4C}},
        {Text{0x2042B4, "timer"}, timer_event, event_poll_timer},
        {Text{0x2042A8, "animation"}, animation_frame_event, event_poll_animation_frame},
        {Text{0x2042A0, "item"}, item_collected_event},
        {Text{0x204294, "target"}, Ptr<u32>{0x3319AC}, event_poll_target_match},
        {Text{0x20428C, "taken"}, item_taken_event},
        {Text{0x204280, "event 13"}, Ptr<u32>{0x3319A4}},
        {Text{0x204274, "event 14"}, Ptr<u32>{0x3319A8}},
        {Text{0x20426C, "volume"}, volume_inside_event, event_poll_volume_inside},
        {Text{0x20425C, "event 16"}, event_type_16},
        {Text{0x20424C, "action near"}, action_near_object_event},
        {Text{0x204238, "action in volume"}, action_in_volume_event},
        {Text{0x20422C, "silent"}, Ptr<u32>{0x331A68}, empty_handler},
        {Text{0x20421C, "lift lowered"}, lift_lowered_event},
        {Text{0x20420C, "lift raised"}, lift_raised_event},
        {creature_spell_1_event_name, creature_spell_1_event},
        {Text{0x2041F4, "event 23"}, creature_emptied_event},
        {Text{0x2041E8, "outside"}, volume_outside_event, event_poll_volume_outside},
        {Text{0x2041DC, "prompt 3"}, prompt_3_event, event_poll_prompt_3},
        {Text{0x2041CC, "ledge volume"}, ledge_volume_event, event_poll_ledge_volume},
        {Text{0x2041C0, "vibration"}, Ptr<u32>{0x331A48}, event_poll_vibration_zone},
        {Text{0x2041B0, "event 28"}, Ptr<u32>{0x3319D4}},
        {Text{0x2041A8, "flight"}, flight_start_event},
        {Text{0x20419C, "flight end"}, flight_end_event},
        {Text{0x204190, "event 31"}, Ptr<u32>{0x331AA0}},
        {Text{0x204188, "event"}, Ptr<u32>{0x331934}},
        {Text{0x204174, "event 33"}, flight_boost_event},
        {Text{0x204168, "target lost"}, flight_target_lost_event},
        {Text{0x204158, "guide reached"}, guide_reached_event},
        {Text{0x20414C, "event 36"}, event_type_36},
        {Text{0x204140, "event 37"}, event_type_37},
        {Text{0x20412C, "event 38"}, Ptr<u32>{0x331994}},
        {Text{0x204118, "event 39"}, event_type_39},
        {Text{0x204104, "event 40"}, Ptr<u32>{0x331A98}},
        {Text{0x2040F0, "event 41"}, Ptr<u32>{0x331988}},
        {Text{0x2040DC, "event 42"}, Ptr<u32>{0x331A2C}},
        {Text{0x2040CC, "event 43"}, event_type_43},
        {Text{0x2040B8, "event 44"}, Ptr<u32>{0x3319C0}},
        {Text{0x2040A4, "event 45"}, Ptr<u32>{0x331A64}},
        {Text{0x204090, "event 46"}, Ptr<u32>{0x3319F8}},
        {Text{0x20407C, "event 47"}, Ptr<u32>{0x331920}},
        {Text{0x20406C, "event 48"}, event_type_48},
        {Text{0x204060, "event 49"}, event_type_49},
        {Text{0x20404C, "event 50"}, Ptr<u32>{0x331938}},
        {Text{0x204038, "event 51"}, Ptr<u32>{0x331A70}},
        {flight_bonus_event_name, flight_bonus_event},
        {event_type_53_name, Ptr<u32>{0x331A7C}},
        {event_type_54_name, Ptr<u32>{0x331984}},
        {event_type_55_name, Ptr<u32>{0x331904}},
        {Text{0x203FE0, "hoop"}, hoop_hit_event},
        {Text{0x203FD4, "hoop missed"}, hoop_missed_event},
        {Text{0x203FC4, "event 58"}, event_type_58},
        {Text{0x203FB8, "prompt 6"}, prompt_6_event, event_poll_prompt_6},
        {Text{0x203FB0, "respawn"}, hero_respawn_event},
        {Text{0x203FA8, "61"}, Ptr<u32>{0x33192C}},
        {Text{0x203FA0, "light"}, light_spell_event},
        {Text{0x203F98, "object"}, object_received_event},
        {Text{0x203F88, "creature spell"}, creature_spell_5_event},
        {Text{0x203F74, "creature spell 5"}, creature_spell_5_second_event},
        {Text{0x203F64, "door passage"}, door_passage_event},
        {Text{0x203F50, "worn down"}, worn_down_event},
        {Text{0x203F44, "knock"}, Ptr<u32>{0x3319C8}},
        {Text{0x203F38, "fire"}, Ptr<u32>{0x331960}},
        {Text{0x203F2C, "cut"}, Ptr<u32>{0x3319B0}},
        {Text{0x203F20, "event 71"}, Ptr<u32>{0x3319E8}},
        {Text{0x203F10, "event 72"}, Ptr<u32>{0x331A24}},
        {Text{0x203EFC, "event 73"}, Ptr<u32>{0x331A6C}},
        {Text{0x20256C, "TaskPanel"}, task_panel_event},
        {Text{0x203EF4, "75"}, event_type_75},
        {Text{0x203EE4, "ride forward"}, ride_forward_event},
        {Text{0x203ED4, "ride back"}, ride_back_event},
        {Text{0x203ECC, "borne"}, encounter_hit_event},
        {Text{0x203EC4, "79"}, thrown_thing_lost_event},
        {Text{0x203EB4, "spell cast"}, spell_cast_event},
        {Text{0x203EA8, "item filled"}, item_filled_event},
        {Text{0x203E98, "patrol alert"}, patrol_alert_event},
        {Text{0x203E88, "board won"}, board_won_event},
        {Text{0x203E78, "board lost"}, board_lost_event},
        {Text{0x203E6C, "event 85"}, thrown_thing_arrived_event},
        {Text{0x203E60, "release"}, spell_release_event},
        {Text{0x203E48, "event 87"}, hopper_caught_event},
        {Text{0x203E3C, "searches"}, patrol_search_event},
        {Text{0x203E30, "chases"}, patrol_chase_event},
        {Text{0x203E20, "walks back"}, patrol_return_event},
        {Text{0x203E14, "knock down"}, knock_down_over_event},
        {Text{0x203E00, "event 92"}, Ptr<u32>{0x3319E0}},
        {Text{0x203DF4, "room change"}, room_change_event},
        {Text{0x203DE8, "hazard box"}, hazard_box_event, event_poll_hazard_box},
        {Text{0x203DE0, "support"}, support_change_event},
        {Text{0x203DD4, "marker"}, focus_marker_event},
        {Text{0x203DC8, "camera"}, camera_placed_event},
        {Text{0x203DB8, "prompt 37"}, prompt_37_event, event_poll_prompt_37},
        {Text{0x203DA4, "event 99"}, event_type_99},
    };
    return types;
}

// The name is stored inside the table entry, so its guest address is taken to give text_equals two
// guest pointers.
bool is_named(const EventType& type, Ptr<char> name) {
    return text_equals(Ptr<const char>{guest::address_of(type.name)}, name);
}

}  // namespace

GUEST_FUNCTION(sub_00055300, event_definitions_load);
void event_definitions_load() {
    // Declared outside the blocks because the grammar is made in the first, used in the second and
    // destroyed after both.
    Ptr<GrammarSection> list;
    {
        const TemporaryMemory temporary;
        // The outer section's handler clears the table, so loading again replaces the types
        // instead of adding to them.
        list = grammar_section_define(nullptr, Text{0x204330, "events"}, event_types_reset, nullptr, {});
        // Nested in the outer section: each event section appends an entry, and its keywords then
        // fill that entry.
        grammar_section_define(list, event_section_name, event_type_append, nullptr,
                               {{name_keyword, grammar_copy_name}, {parameter_keyword, event_type_set_slot_kind}});
    }
    {
        const FileFolder folder(definition_folder);
        grammar_parse_section(Text{0x204308, "events.def"}, list, nullptr);
    }
    // The grammar is needed only while parsing; the table it filled stays.
    grammar_section_destroy(list);
    // Has to follow parsing, as the search runs over the finished table. For example, if "timer"
    // is the eighth type in the file, 7 is written to timer_event and event_poll_timer goes into
    // entry 7.
    for (const KnownType& type : known_types()) {
        *type.index = event_type_find(type.name, type.poll);
    }
}

GUEST_FUNCTION(sub_00053D90, event_types_reset);
// Pointer and count are cleared together, so that no search runs over freed memory and the next
// append starts from an empty table. The null result means that the outer section has no record of
// its own.
Ptr<void> event_types_reset(Ptr<void>) {
    heap_free(*event_types);
    *event_types = nullptr;
    *event_type_count = 0;
    return nullptr;
}

GUEST_FUNCTION(sub_00053DA0, event_type_append);
// Grows the table by one entry of 48 bytes at a time, so the 99th type asks for 4752 bytes.
// Resizing may move the table; a pointer to an entry is good only until the next append.
Ptr<EventType> event_type_append(Ptr<void>) {
    const auto types = heap_resize(*event_types, (*event_type_count + 1) * sizeof(EventType)).as<EventType>();
    // On failure the pointer and the count keep their old values.
    if (!types) {
        return nullptr;
    }
    *event_types = types;
    // The new entry sits at the old count, which is raised in the same step. The entry is then
    // zeroed, which gives it no poll routine and the number kind for both parameters until
    // keywords say otherwise.
    const Ptr<EventType> type = types + (*event_type_count)++;
    *type = {};
    return type;
}

GRAMMAR_KEYWORD(sub_00053DE0, event_type_set_slot_kind);
void event_type_set_slot_kind(Ptr<EventType> type, s32 number, Ptr<char> kind) {
    // The position of a word is the kind that gets stored, so the order must agree with the
    // meaning of slot_kinds.
    constexpr Ptr<char> words[] = {number_kind_word, text_kind_word, third_kind_word, fourth_kind_word};
    // Parameters are counted from 1 in the file, so 0 and negative numbers are turned away along
    // with those above 2.
    if (number < 1 || number > static_cast<s32>(std::size(type->slot_kinds))) {
        return;  // events have two parameters
    }
    // Keeps the highest number, whatever the order of declaration. Declaring only parameter 2
    // gives a count of 2, with the first kind left at 0.
    type->slot_count = std::max(type->slot_count, static_cast<u32>(number));
    const auto word = std::ranges::find_if(words, [&](Ptr<char> each) { return text_equals(each, kind); });
    // An unknown word leaves the kind as it was, though the count above has already been raised.
    // For parameter 2 with the second word, slot_kinds[1] becomes 1.
    if (word != std::end(words)) {
        type->slot_kinds[number - 1] = static_cast<s32>(word - words);
    }
}

GUEST_FUNCTION(sub_000540B0, event_type_find);
// Searches from the start, so the first of two types with the same name wins. A result of 0 can
// mean either the first type or no match, and callers cannot tell these apart.
u32 event_type_find(Ptr<char> name, AnyCallback poll) {
    for (u32 i = 0; i < *event_type_count; ++i) {
        EventType& type = (*event_types)[i];
        if (is_named(type, name)) {
            // A null routine leaves the entry's present one in place, so a plain lookup does not
            // disturb polling.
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
    // Both indices are checked before the table is read, and -1 lies outside the kinds 0 to 3. The
    // slot counts from 0 here, unlike in the file. slot_count is not consulted: an undeclared
    // parameter of an existing type gives 0, the same as a number.
    return type < *event_type_count && slot < std::size(EventType{}.slot_kinds) ? (*event_types)[type].slot_kinds[slot]
                                                                                : -1;
}

}  // namespace title
