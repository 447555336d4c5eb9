// Each room that is switched on holds the resource with its light sources, which is named after room and level.
#include "title/lights/room_light_data.h"

#include <algorithm>
#include <string>
#include <utility>

#include "guest/format.h"
#include "title/effects/effect_names.h"
#include "title/effects/scenery/placed_lights.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/placed_effects.h"
#include "title/lights/light_pool.h"
#include "title/lights/light_table.h"
#include "title/objects/character_shadow.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// A level's light file has an entry for each of its rooms, in their order, and behind them all light sources.

namespace {

struct DirectoryEntry {
    u32 first;  // light source of the room
    u32 count;
};

// Numbers in light_file_choices: 0 and 1 are the files of day and night, from 2 on a level has its own.
constexpr u8 light_of_night = 1, own_light = 2;

/// By level from level 7 on: 0 and 1 for levels that share the file of level 8 or 7.
constexpr Array<const u8, 68> light_file_choices{0xEC2C8};

u8 light_file_choice(u32 level) {
    constexpr u32 first_level = Level::night_0, last_level = Level::last_cutscene;
    return level >= first_level && level <= last_level ? light_file_choices[level - first_level] : own_light;
}

/// Nobody knows for sure which of the two numbers is that of the night. The two levels that the files are made for tell
/// it, if their numbers differ.
u8 night_number() {
    const u8 of_night = light_file_choice(Level::night_0), of_day = light_file_choice(Level::day_1);
    if (of_night != of_day && of_night < own_light) {
        return of_night;
    }
    return of_night != of_day && of_day < own_light ? 1 - of_day : light_of_night;
}

/// The rooms of the day's levels look alike, as those of the night do, and share their light files.
u32 file_number(Level level) {
    const u8 choice = light_file_choice(level);
    if (choice >= own_light) {
        return level;
    }
    return choice == night_number() ? Level::night_0 : Level::day_1;
}

/// The room that a resource is named after: what stands before the first underscore.
Ptr<RoomRecord> room_of(Ptr<char> resource_name) {
    const std::string name = &*resource_name;
    const std::size_t end = name.find('_');
    return end == name.npos ? nullptr : room_find_by_name(GuestText(name.substr(0, end)));
}

struct LightSources {
    Ptr<LightDataRecord> sources;  // null: none
    u16 count;
};

/// Nothing for a file that is damaged or made for other rooms.
LightSources read_sources(Ptr<FileStream> file, u32 room) {
    constexpr u32 limit = 0xFFFF;
    const u32 directory_size = *room_count * sizeof(DirectoryEntry), size = file_stream_get_size(file);
    GuestLocal<DirectoryEntry> entry;
    file_stream_seek(file, static_cast<s32>(room * sizeof(DirectoryEntry)), from_start);
    if (file_stream_read(file, entry, sizeof(DirectoryEntry)) != sizeof(DirectoryEntry)) {
        return {};
    }
    const auto [first, count] = *entry;
    const u64 end = directory_size + (u64{first} + count) * sizeof(LightDataRecord);
    const auto sources = count && count <= limit && end <= size ? heap_new<LightDataRecord>(count) : nullptr;
    if (!sources) {
        return {};
    }
    const u32 length = count * sizeof(LightDataRecord);
    file_stream_seek(file, static_cast<s32>(end - length), from_start);
    if (file_stream_read(file, sources, length) != length) {
        heap_free(sources);
        return {};
    }
    return {sources, static_cast<u16>(count)};
}

}  // namespace

GUEST_FUNCTION(sub_000EBF10, room_light_data_load);
Ptr<void> room_light_data_load(Ptr<char> name) {
    const Ptr<void> nothing{no_light_data.address};
    const Ptr<RoomRecord> room = room_of(name);
    const u32 number = file_number(*current_level);
    const GuestText file_name(format_text(Text{0x20AD38, "lights%d.dat"}, Arguments{&number}));
    if (!room || !file_path_exists(file_name)) {
        return nothing;
    }
    const auto rooms = level_rooms.first(*room_count);
    const Ptr<FileStream> file = file_stream_open(file_name);
    const auto [sources, count] = read_sources(file, static_cast<u32>(std::ranges::find(rooms, room) - rooms.begin()));
    file_stream_close(file);
    if (!sources) {
        return nothing;
    }
    const auto effect = effect_create_by_class_name(marked_points_class_name, file_name).as<PlacedLights>();
    if (!effect) {
        heap_free(sources);
        return nothing;
    }
    scene_frame_attach(room->frame, effect, 0);
    placed_lights_set_points(effect, count, sources);
    light_pool_mark_room(room);
    light_table_request_all();
    character_shadows_request(*shadow_request_value);
    return sources;
}

GUEST_FUNCTION(sub_000EC310, room_light_data_unload);
void room_light_data_unload(Ptr<char> name, Ptr<void>) {
    const Ptr<RoomRecord> room = room_of(name);
    if (!room) {
        return;
    }
    for (Ptr<SceneLink> link = room->frame->links[SceneLink::to_child]; link;) {
        const Ptr<SceneFrame> child = link->frame;
        link = link->next;
        if (child->type == *placed_lights_node_type) {
            scene_frame_destroy(child);
        }
    }
    light_pool_mark_room(room);
}

GUEST_FUNCTION(sub_000EC3F0, room_light_data_acquire);
void room_light_data_acquire(Ptr<RoomRecord> room) {
    // Takes the name of a room and the level; ends in light_data_extension.
    constexpr Text light_resource_format{0x20AD48, "%s_%d.lgt"};
    const u32 arguments[] = {room->frame->name.address, *current_level};
    // Loading puts the light sources into the scene, which the loader thread must not touch.
    room->label = resource_acquire(GuestText(format_text(light_resource_format, Arguments{arguments})));
}

GUEST_FUNCTION(sub_000EC470, room_light_data_release);
void room_light_data_release(Ptr<RoomRecord> room) {
    if (const Ptr<ResourceRecord> data = std::exchange(room->label, nullptr)) {
        resource_release(data);
    }
}

GUEST_FUNCTION(sub_000EC4A0, room_light_data_acquire_single);
void room_light_data_acquire_single() {
    if (*room_count == 1) {
        room_light_data_acquire(level_rooms[0]);
    }
}

GUEST_FUNCTION(sub_000ECDA0, room_light_data_release_all);
void room_light_data_release_all() {
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        room_light_data_release(room);
    }
}

}  // namespace title
