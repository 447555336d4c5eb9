// Doors between the rooms of a level: builds them, opens them for scripts and swings them at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Door at which the hero stands, offered to his controller.
struct DoorOffer {
    Ptr<PortalLink> door;  // as our test leaves it; the game's own may keep something else here
    b8 is_offered;         // the hero stands at a door
    u8 unknown_5[219];
};
static_assert(sizeof(DoorOffer) == 224);

/// Door between two rooms.
struct PortalLink {
    enum State : u8 {
        closed = 0,
        opens = 1,
        closes = 2,
        locked = 3,
        open = 4,
    };

    char name[64];               // of the door object: a prefix and the names of both rooms
    Ptr<SceneFrame> portals[2];  // through which each room is seen from the other one; hidden while the door is shut
    Ptr<RoomRecord> room_a;      // the one that is named first
    Ptr<RoomRecord> room_b;
    u16 instance_a;        // index of the door among the instances of room A
    u16 instance_b;        // index of the door among the instances of room B
    Ptr<PortalLink> twin;  // the same door in the other room
    f32 swing;             // 0: shut, 1: open; times swing_scale an angle in radians
    f32 opening;           // 0: shut, 2: open
    f32 swing_scale;       // given by the script that opens it
    f32 swing_shape;
    State state;
    b8 keeps_portals;  // the door update neither shows nor hides the portals
    u8 side_a_count;
    u8 side_b_count;
    Ptr<RoomRecord> side_a_rooms[15];  // rooms that belong to side A
    Ptr<RoomRecord> side_b_rooms[15];
    Ptr<ResourceRecord> sound_files[2];  // opening and closing; null: none
    Ptr<SoundSample> sounds[2];          // opening and closing; null: none
    Ptr<SoundVoice> voices[2];           // opening and closing; null: none plays
    b8 locks_when_closed;                // it becomes disabled once it has shut
    u8 unknown_253[3];
};
static_assert(sizeof(PortalLink) == 256);

/// Makes the doors between all rooms from the models of the level that are named after two of them.
void door_link_build_all();

/// Add a room to one side of every door between two named rooms, and return it.
Ptr<RoomRecord> door_link_attach_to_side_a(Ptr<char> room_a_name, Ptr<char> room_b_name, Ptr<char> object_name);
Ptr<RoomRecord> door_link_attach_to_side_b(Ptr<char> room_a_name, Ptr<char> room_b_name, Ptr<char> object_name);

/// Starts to open the first door between two rooms with the given swing: radians when it is fully open.
void door_link_open(Ptr<RoomRecord> room_a, Ptr<RoomRecord> room_b, f32 swing);

/// Starts the opening (0) or closing (1) sound at the door, as heard in the current room.
void door_link_start_sound(Ptr<PortalLink> link, u32 side);

/// The door as a part of the current room; null while it is not loaded.
Ptr<SceneFrame> door_link_frame(const PortalLink& door);

/// The middle of a door's lower edge, whichever way its model lies in its file.
Vec3 door_threshold(Ptr<SceneFrame> door);

// At which place and which way the hero has to stand to be offered a door, and about which line a door turns, only the
// game's own code knows.

/// Tells whether the hero is at a door of his room, and if so fills the door offer; nearer doors win.
inline constexpr Original<bool(Ptr<DoorOffer> offer, Ptr<PortalLink> link, Ptr<SceneFrame> frame, Vec2& best_distance)>
    door_link_crossing_test{0x000D6C70};

/// Tests the doors of the current room against the hero, swings them and releases their finished sounds.
inline constexpr Original<void(Ptr<ActorRecord> hero)> door_link_update_all{0x000D8210};

inline constexpr Ptr<DoorOffer> door_offer{held<0x3402F0>};                // door at which the hero stands
inline constexpr Ptr<Ptr<SceneFrame>> offered_door_frame{held<0x340414>};  // of the door at which the hero stood last

inline constexpr Ptr<const f32> door_swing_shape{0x209B98};  // makes the swing 1 when the door is fully open

inline constexpr Text door_portal_format{0x209CD0, "%s-%s"};  // name of a portal; takes those of both rooms

}  // namespace title
