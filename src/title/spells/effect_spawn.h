// Works out the flight of every spell and creature effect when it is launched.
#pragma once

#include "guest/guest.h"
#include "title/progress/progress_block.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// What learns that an effect has hit something: where, what if it is an object, and the effect's own argument.
using StrikeHitRoutine = void(const Vec3& point, Ptr<NamedObject> struck, u32 argument);

namespace FlightStates {
enum FlightState : u32 { ready = 1, flying = 2, ending = 3 };
}  // namespace FlightStates
using FlightStates::FlightState;

/// Flight of a launched effect; controllers add fields behind it.
struct EffectControllerSlot {
    enum Mode : u32 {
        homing = 0,
        lobbed = 1,  // at the target
        ahead_of_caster = 2,
    };

    Mode mode;              // others: straight ahead of who aims
    Vec4 start;             // of the flight, in the world
    Vec4 launch_direction;  // in which the flight begins
    Vec4 heading;           // from the start to the target; in mode 0 the flight bends into it
    f32 blend_length;       // distance after which the effect flies along heading; 0: it flies straight
    f32 travelled;          // distance from the start
    Spell spell;            // current_spell in the first frame of the flight, none before it
    u8 cast_mark;           // the same of cast_mark
    u8 unknown_62[14];
    AnyCallback hit_routine;   // a StrikeHitRoutine; null: none
    u32 hit_argument;          // handed to the hit routine
    f32 speed;                 // 1: 40 in a frame
    f32 path_length;           // from the start to the target
    f32 counter_acceleration;  // the counter is left to the controllers
    f32 counter_speed;
    f32 counter;                    // falls by counter_speed in a second
    Ptr<ActorRecord> aiming_actor;  // who aimed the launch; null: the hero
    Ptr<NamedObject> target;        // null: none
    s32 target_node;                // of its model; -1: none
    f32 target_height;              // above the target's own point
    Ptr<SceneFrame> home;           // parent to which the effect returns when it has stopped
    Ptr<EffectObject> effect;       // null: not found yet
    FlightState state;
};
static_assert(sizeof(EffectControllerSlot) == 132);

/// Who aims the next launch, which clears it; null: the hero.
inline constexpr Ptr<Ptr<ActorRecord>> aiming_actor{held<0x343688>};

/// The launch of effects is there as long as somebody uses it. A new user begins without a target.
void effect_spawn_add_user();

/// Drops a user of the effect-spawn service.
void effect_spawn_remove_user();

/// Names who launches the next effect; without this it is the hero.
Ptr<ActorRecord> effect_spawn_set_aiming_entity(Ptr<ActorRecord> entity);

/// Sends an effect from its caster to where he aims, or straight ahead.
void effect_spawn_launch(Ptr<SceneFrame> caster, EffectControllerSlot& slot, const Mat4* offset,
                         Ptr<ActorRecord> target, AnyCallback hit_routine, u32 hit_argument, f32 speed, s32 mode,
                         f32 range);

/// Where a node of a character's model is in the world; false when there is no such node.
bool object_node_world(Ptr<NamedObject> character, Ptr<char> node_name, Mat4& out);

/// The point of an object at which effects fly: a node of its model, or for -1 its middle, raised by the height.
Vec3 effect_target_point(Ptr<NamedObject> target, s32 node, f32 height);

/// Place from which the next effect starts, if launch_source_is_set.
inline constexpr Ptr<Mat4> launch_source{0x343630};

inline constexpr Ptr<AnyCallback> strike_hit_routine{0x343670};  // that of the effect whose hit is tested; null: none
inline constexpr Ptr<u32> strike_hit_argument{0x343674};
inline constexpr Ptr<Vec3> aim_point{0x343678};  // of the next launch while aim_point_owner is set

/// Target that stands at aim_point; null: launches find their target by themselves.
inline constexpr Ptr<Ptr<NamedObject>> aim_point_owner{held<0x34368C>};

inline constexpr Ptr<u32> launch_source_is_set{0x343694};

/// Node of a character from and at which effects fly in staged cutscenes.
inline constexpr Text aim_node_name{0x20A03C, "hand"};

}  // namespace title
