// The music follows the patrols in some rooms: they search for the hero, or chase him.
#include "title/characters/patrols/patrol_music.h"

#include <algorithm>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_class_record.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/sound/music_cue.h"
#include "title/sound/music_track.h"
#include "title/system/text_compare.h"

namespace title {

constexpr Ptr<b8> is_music_world{0x33E3F8};  // the level has music of its own for chases
constexpr Ptr<Ptr<RoomRecord>> last_music_room{held<0x33E6A0>};

GUEST_FUNCTION(sub_000A5DC0, patrol_music_reset);
void patrol_music_reset() {
    std::ranges::fill(watched_characters, nullptr);
    *is_music_world = false;
    *last_music_room = nullptr;
}

GUEST_FUNCTION(sub_000A5E10, patrol_music_add);
void patrol_music_add(Ptr<ActorRecord> character) {
    const auto free =
        std::ranges::find_if(watched_characters, [&](Ptr<ActorRecord> other) { return !other || other == character; });
    if (free != watched_characters.end()) {
        *free = character;
    }
}

namespace {

bool is_music_room(Ptr<RoomRecord> room) {
    const Ptr<char> names[] = {Text{0x20591C, "gate"}, Text{0x206840, "room 2"}, Text{0x20682C, "room 3"},
                               Text{0x205D18, "hero room 2"}};
    return room && room->frame &&
           std::ranges::any_of(names, [&](Ptr<char> name) { return text_equals(room->frame->name, name); });
}

constexpr Text chase_track_name{0x2067EC, "chase"};    // music while a patrol chases the hero
constexpr Text search_track_name{0x20680C, "search"};  // music while a patrol goes to look

/// The track that suits the patrols that are awake; null: none does. A single one that chases counts more than all that
/// search.
Ptr<char> choose_track() {
    Ptr<char> track;
    for (const Ptr<ActorRecord> character : watched_characters) {
        const bool is_awake = character && !(character->flags & NamedObject::frozen);
        const auto record = is_awake ? character->controller.as<CharacterClassRecord>() : nullptr;
        if (record && record->action.state == ActionState::contact_chasing) {
            return chase_track_name;
        }
        if (record && record->action.state == ActionState::contact_investigating) {
            track = search_track_name;
        }
    }
    return track;
}

bool plays(Ptr<char> track) {
    return global_cue->first_track == music_track_find(track);
}

void end_patrol_music() {
    if (global_cue->first_track != no_music && (plays(search_track_name) || plays(chase_track_name))) {
        music_cue_clear_global();
    }
}

}  // namespace

GUEST_FUNCTION(sub_000A5E40, patrol_music_update);
void patrol_music_update() {
    if (*current_room != *last_music_room) {
        *last_music_room = *current_room;
        *is_music_world = is_music_room(*current_room);
        if (!*is_music_world) {
            end_patrol_music();
        }
    }
    if (!*is_music_world) {
        return;
    }
    const Ptr<char> track = choose_track();
    if (!track) {
        end_patrol_music();
    } else if (!plays(track)) {
        music_cue_set_global(track);
    }
}

}  // namespace title
