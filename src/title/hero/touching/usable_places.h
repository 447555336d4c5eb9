// Lists what the hero can use in a level: courses to ride, places to search, things to push aside and footholds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

inline constexpr Ptr<u8> slider_index{0x337F6C};  // in sliding_places, of the object that slides away
inline constexpr Ptr<u8> ride_course_count{0x338050};
inline constexpr Array<Ptr<RoomInstance>, 10> ride_courses{held<0x338054>};  // vertical courses
inline constexpr Ptr<u8> search_place_count{0x33807C};
inline constexpr Array<Ptr<RoomInstance>, 100> search_places{held<0x338080>};  // places to search
inline constexpr Array<u8, 100> search_place_flags{0x338210};
inline constexpr Array<Ptr<NamedObject>, 100> search_place_contents{held<0x338274>};  // null for items without one
inline constexpr u8 is_searched = 2;                                                  // in the flags of a search place
inline constexpr Ptr<u8> sliding_place_count{0x338404};
inline constexpr Array<Ptr<RoomInstance>, 10> sliding_places{held<0x338408>};  // objects that slide away
inline constexpr Array<u8, 10> sliding_place_flags{0x338430};                  // 1: the item has lights

/// Slides the object that the hero has pushed, until its time is over.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_places_move_slider{
    0x0008FE10};

/// Turns the lid of the place that the hero searches, until its time is over.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_places_turn_lid{0x0008FF90};

/// Runs the two timed motions and switches the named ambience of places as the hero comes near or leaves.
void hero_places_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

/// Empties all these lists when a level is set up.
void hero_places_clear();

/// Frees the ambience names when a level is torn down.
void hero_places_release();

/// The hero can ride up and down on this.
void hero_places_add_course(Ptr<RoomInstance> instance);

/// He can search this, which holds an object or null.
void hero_places_add_search_place(Ptr<RoomInstance> instance, Ptr<NamedObject> content);

/// He can push this aside. The names of its two lights are copied; null for none.
void hero_places_add_slider(Ptr<RoomInstance> instance, u8 flags, Ptr<char> ambience_a, Ptr<char> ambience_b);

/// This acts once he stands on it. Its two lights are as those of a slider.
void hero_places_add_foothold(Ptr<RoomInstance> instance, Ptr<char> ambience_a, Ptr<char> ambience_b);

enum class PlaceMotion : u8 { none = 0, start = 1, running = 2 };

inline constexpr Ptr<PlaceMotion> slider_phase{0x338AE4};  // of the object that he has pushed
inline constexpr Ptr<PlaceMotion> lid_phase{0x33E08D};     // of the lid of a place that he searches

}  // namespace title
