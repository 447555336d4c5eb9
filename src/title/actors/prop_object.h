// Props that characters bring out, work with and put away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Models and state of a prop that characters and the hero handle.
struct PropStateRecord {
    /// The hero and the characters who handle it set the first state of each way that it goes.
    enum State : u8 {
        resting = 2,  // in a socket; goes on to the two below and back
        choosing_variant = 3,
        playing_variant = 5,
        carried = 6,         // by the hero
        leaving_hands = 10,  // he throws it
        flying = 11,
        landing = 12,
        lying = 13,         // until its character takes over
        slipped_away = 15,  // it has freed itself from the hero
        leaving_for_place = 20,
        flying_to_place = 21,  // where the hero sets it down
        at_place = 22,         // for good
        lost = 31,             // it was thrown where nothing comes back from
        coming_out = 39,
        can_be_taken_up = 40,
    };

    b8 is_prepared;  // prop_object_prepare has run
    u8 state;        // 0 to 40, a State
    u8 step;         // of the state
    Ptr<MultiPartModel> taken_up_model;
    Ptr<MultiPartModel> handler_model;  // extra animation of the object-handling character
    Ptr<MultiPartModel> resting_model;  // also shown in a socket
    Ptr<MultiPartModel> put_down_model;
    u8 unknown_20[4];
    Ptr<MultiPartModel> carried_model;  // while the hero stands
    Ptr<MultiPartModel> carried_gait_2_model;
    Ptr<MultiPartModel> carried_gait_3_model;
    Ptr<MultiPartModel> carried_gait_1_model;
    Ptr<MultiPartModel> hit_model;
    Ptr<MultiPartModel> second_resting_model;  // from the same files as resting_model
    Ptr<MultiPartModel> extra_model;
    Ptr<MultiPartModel> spare_model;
    Ptr<MultiPartModel> restless_model;  // before it frees itself
    Ptr<MultiPartModel> struggling_model;
    Ptr<MultiPartModel> escaping_model;
    u8 unknown_68[12];
    Mat4 grip;            // place of the hero who takes it up, as seen from it
    Mat4 resting_offset;  // stands it upright after it was put into a socket
    u8 unknown_208[16];
    Ptr<MultiPartModel> standing_model;
    Ptr<MultiPartModel> escaped_model;
    Ptr<MultiPartModel> variant_models[3];  // chosen at random; null: none
    f32 state_time;                         // seconds
    Ptr<NamedObject> followed_object;       // that the prop moves with
    u8 unknown_252[324];
    b8 is_plain;          // its type is plain_object_type; else it fits into a socket
    Vec3 set_down_place;  // in the world
    u8 unknown_592;
    u8 animation_step;  // of a sequence of animations
    b8 is_enabled;
    u8 unknown_595[13];
};
static_assert(sizeof(PropStateRecord) == 608);

inline constexpr Array<Ptr<ActorRecord>, 20> prop_objects{held<0x337EA8>};  // null for a free slot

/// Begins the life of a prop, in its first frame. What all the game does there is not known.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<PropStateRecord> state)> prop_object_prepare{0x0007A8F0};

/// Loads an animation model from the folder of the object's model.
Ptr<MultiPartModel> prop_object_load_model(Ptr<ActorRecord> object, Ptr<char> name);

/// Loads its animations.
void prop_object_load_models(Ptr<ActorRecord> object);

/// Tells whether the models of the object are loaded.
bool prop_object_is_ready(Ptr<ActorRecord> object, Ptr<PropStateRecord> state);

/// Returns the state of a prop; 0 for one without a record, and can_be_taken_up for none.
u8 prop_object_get_state(Ptr<ActorRecord> object);

/// Makes an object a prop, which stays hidden until somebody brings it out. There is room for 20.
void prop_object_create(Ptr<ActorRecord> object);

/// Brings out the prop that a character is to work with and returns it; not all explained yet.
inline constexpr Original<Ptr<ActorRecord>(Ptr<ActorRecord> character)> prop_object_bring_out{0x0007C690};

/// Hides a prop object after use and drops its lights and attached sprites.
void prop_object_put_away(Ptr<ActorRecord>& holder);

/// Lets a prop that was put into a socket belong to it.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<NamedObject> socket)> prop_object_enter_socket{0x0007C960};

/// Put the props that belong to a socket into it and mark it as filled, or take that back and show them again.
inline constexpr Original<void(Ptr<NamedObject> socket)> followed_object_restart{0x0007C810};
inline constexpr Original<void(Ptr<NamedObject> socket)> followed_object_stop{0x0007CA90};

inline constexpr Text carry_node_name{0x201B68, "hand"};            // model node that carries a prop
inline constexpr Text hand_over_model_name{0x201B74, "hand over"};  // also a model of the quake creature
inline constexpr Text carried_prop_suffix{0x201B80, "prop"};        // behind the carrier's name

/// Makes the folder of its animation models from an object's model name.
inline constexpr Text model_folder_format{0x2004F4, "%s\\"};

}  // namespace title
