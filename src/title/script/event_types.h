// The kinds of events that level objects can raise, read from a file at start-up, and the number of each.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Kind of event with its slots and poll routine.
struct EventType {
    char name[32];
    u32 slot_count;     // highest parameter number declared
    s32 slot_kinds[2];  // of both parameters; 0: number, 1: text, 2 and 3: none
    /// Run each frame for every active binding; null for events that game code posts.
    Callback<void(Ptr<EventBinding> binding)> poll;
};
static_assert(sizeof(EventType) == 48);

/// Section handler: empties the table of event types.
Ptr<void> event_types_reset(Ptr<void> record);

/// Section handler: adds an event type and returns it.
Ptr<EventType> event_type_append(Ptr<void> record);

/// Keyword handler: stores the kind of one of the two parameters, counted from 1.
void event_type_set_slot_kind(Ptr<EventType> type, s32 number, Ptr<char> kind);

/// Returns the index of the event type of that name, else 0, and gives it a poll routine unless that is null.
u32 event_type_find(Ptr<char> name, AnyCallback poll);

/// Returns the kind of a parameter of an event type, counted from 0.
s32 event_type_get_slot_kind(u32 type, u32 slot);

/// Reads the event types from their file, and notes the number of each type that code knows.
void event_definitions_load();

inline constexpr Ptr<Ptr<EventType>> event_types{0x331A14};
inline constexpr Ptr<u32> event_type_count{0x331A54};

// Events that code raises: each is the number of its type.

// ---- The hero ----

inline constexpr Ptr<u32> hero_near_event{0x331A88};
inline constexpr Ptr<u32> hero_far_event{0x33198C};
inline constexpr Ptr<u32> support_change_event{0x331A20};  // he stands on something else; first parameter: its name
inline constexpr Ptr<u32> knock_down_over_event{0x3318FC};

/// He is brought back after a knock-down; first parameter: name of the place.
inline constexpr Ptr<u32> hero_respawn_event{0x331A3C};

/// He rides a vertical course up, and down again; first parameter: its name.
inline constexpr Ptr<u32> ride_forward_event{0x331950};
inline constexpr Ptr<u32> ride_back_event{0x331910};

inline constexpr Ptr<u32> spell_cast_event{0x331940};
inline constexpr Ptr<u32> spell_release_event{0x33197C};
inline constexpr Ptr<u32> light_spell_event{0x331A58};  // he casts the light spell nearby
inline constexpr Ptr<u32> focus_marker_event{0x331924};
inline constexpr Ptr<u32> camera_placed_event{0x3319CC};  // the follow camera is placed afresh
inline constexpr Ptr<u32> task_panel_event{0x33194C};

// ---- Places ----

inline constexpr Ptr<u32> volume_inside_event{0x3319FC};
inline constexpr Ptr<u32> volume_outside_event{0x3319DC};
inline constexpr Ptr<u32> event_type_16{0x331978};
inline constexpr Ptr<u32> ledge_volume_event{0x33190C};  // switches the second ledge test on
inline constexpr Ptr<u32> hazard_box_event{0x331A90};
inline constexpr Ptr<u32> room_change_event{0x331A9C};       // parameters: names of the old and the new room
inline constexpr Ptr<u32> door_passage_event{0x3319B8};      // parameters: names of both rooms
inline constexpr Ptr<u32> action_in_volume_event{0x331918};  // the action control is pressed inside a volume
inline constexpr Ptr<u32> prompt_3_event{0x3319F4};
inline constexpr Ptr<u32> prompt_6_event{0x33195C};
inline constexpr Ptr<u32> prompt_37_event{0x331A74};

// ---- Objects and items ----

inline constexpr Ptr<u32> hit_event{0x3319E4};          // first parameter: number of the hit
inline constexpr Ptr<u32> health_gone_event{0x331A18};  // the watched value is the target's health
inline constexpr Ptr<u32> animation_frame_event{0x331A28};
inline constexpr Ptr<u32> timer_event{0x331998};

/// The action control is pressed near the target; first parameter: distance.
inline constexpr Ptr<u32> action_near_object_event{0x3319C4};

inline constexpr Ptr<u32> item_collected_event{0x331974};  // posted for the root object, the item and the hero
inline constexpr Ptr<u32> item_taken_event{0x331A34};
inline constexpr Ptr<u32> item_filled_event{0x331954};
inline constexpr Ptr<u32> object_received_event{0x331A1C};
inline constexpr Ptr<u32> lift_lowered_event{0x331A40};
inline constexpr Ptr<u32> lift_raised_event{0x3319D8};
inline constexpr Ptr<u32> thrown_thing_lost_event{0x331A00};
inline constexpr Ptr<u32> thrown_thing_arrived_event{0x331A10};

// ---- Characters and creatures ----

inline constexpr Ptr<u32> patrol_alert_event{0x3319B4};
inline constexpr Ptr<u32> patrol_search_event{0x3319F0};     // an alerted patrol goes to look; happens to nobody
inline constexpr Ptr<u32> patrol_chase_event{0x33199C};      // a patrol runs after the hero; happens to nobody
inline constexpr Ptr<u32> patrol_return_event{0x331A08};     // a patrol goes back to its path; happens to nobody
inline constexpr Ptr<u32> worn_down_event{0x331A94};         // the light spell or the hero has worn the target down
inline constexpr Ptr<u32> encounter_hit_event{0x331A80};     // the opponent of the large encounter has borne a hit
inline constexpr Ptr<u32> creature_spell_1_event{0x331A60};  // a reactive creature is struck by spell 1
inline constexpr Ptr<u32> creature_spell_5_event{0x331A44};  // a reactive creature is struck by spell 5

/// A reactive creature is struck by the other kind of spell 5.
inline constexpr Ptr<u32> creature_spell_5_second_event{0x331A5C};

inline constexpr Ptr<u32> creature_emptied_event{0x331930};
inline constexpr Ptr<u32> hopper_caught_event{0x33191C};

// ---- The flight and the board puzzle ----

inline constexpr Ptr<u32> flight_start_event{0x331968};
inline constexpr Ptr<u32> flight_end_event{0x331900};
inline constexpr Ptr<u32> flight_boost_event{0x331970};
inline constexpr Ptr<u32> flight_target_lost_event{0x331A30};
inline constexpr Ptr<u32> guide_reached_event{0x331964};
inline constexpr Ptr<u32> hoop_hit_event{0x33196C};
inline constexpr Ptr<u32> hoop_missed_event{0x331A84};
inline constexpr Ptr<u32> flight_bonus_event{0x331958};  // course_checkpoint is added
inline constexpr Ptr<u32> board_won_event{0x331A78};
inline constexpr Ptr<u32> board_lost_event{0x3319BC};

// ---- Raised by the game's own code at most ----

inline constexpr Ptr<u32> event_type_36{0x331A50};
inline constexpr Ptr<u32> event_type_37{0x331980};
inline constexpr Ptr<u32> event_type_39{0x331928};
inline constexpr Ptr<u32> event_type_43{0x331A04};
inline constexpr Ptr<u32> event_type_48{0x331908};
inline constexpr Ptr<u32> event_type_49{0x331A0C};
inline constexpr Ptr<u32> event_type_58{0x331A38};
inline constexpr Ptr<u32> event_type_75{0x3319EC};
inline constexpr Ptr<u32> event_type_99{0x3319D0};

inline constexpr Text event_type_55_name{0x203FE8, "event 55"};
inline constexpr Text event_type_54_name{0x203FFC, "event 54"};
inline constexpr Text event_type_53_name{0x204010, "event 53"};
inline constexpr Text flight_bonus_event_name{0x204024, "flight bonus"};
inline constexpr Text creature_spell_1_event_name{0x204200, "creature"};

}  // namespace title
