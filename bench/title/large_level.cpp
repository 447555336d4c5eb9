// A level as large as the game's largest: what it costs in a frame, and when the hero goes to other rooms.
//
// It is made of the harbour's things: 60 boat stores side by side, each with a guard, lamps, fires, lanterns and marks.
// The hero stands where the game has most to do: his room neighbours as many others as a room can, 50 of 60 with his
// own. All in them is awake: the guards walk, the fires burn, and he looks through openings as wide as the walls. In
// each tick ten events start a script, and fifty more are watched.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <thread>

#include "kernel/volumes.h"
#include "start_drawing.h"
#include "title/actors/actor_record.h"
#include "title/files/resource_loader.h"
#include "title/game/game_main.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_state.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"
#include "title/system/title_timer.h"

using namespace title;
namespace fs = std::filesystem;

namespace {

// Writes a made-up level into a temporary folder, starts the title on it and times its frames. The
// generators below produce the text and binary files; they share the room grid, and the names they
// give to rooms, places, paths and scripts must agree across the files. LargeLevel builds the
// folder, enters the level and lets it run before the clock starts, and clears up afterwards. One
// benchmark then times steady frames, the other the worst frame after the hero has jumped between
// two distant rooms.
constexpr s32 columns = 10, rows = 6, room_total = columns * rows;
constexpr s32 object_total = 1960, effect_total = 220, lights_per_room = 4;
constexpr s32 event_total = 60, events_per_tick = 10;

// The boat store, from south-west to north-east
constexpr s32 west = -1220, south = 1400, width = 1160, depth = 900, height = 440;

// A cell of the grid, known by its number alone: room 13 is in column 3 of row 1, so it is moved
// by x 3480 and z 900. These are offsets from the first room, to which west and south are added
// for places in the level.
struct Room {
    s32 number;
    s32 x() const { return number % columns * width; }
    s32 z() const { return number / columns * depth; }
    std::string name() const { return "room" + std::to_string(number); }
};

// Room 5 in the first row and room 57 in the last.
constexpr Room home{columns / 2}, far_room{room_total - 3};

// Gives at most 255 characters and cuts off the rest without notice, so longer texts are joined
// from several calls. Strings must be passed as C strings.
std::string format(const char* text, auto... values) {
    char line[256];
    std::snprintf(line, sizeof(line), text, values...);
    return line;
}

// Ends each line with CR and LF, also the last one if it had no ending. Binary mode keeps the line
// ends as written here. Missing folders are created.
void write_lines(const fs::path& path, const std::string& text) {
    fs::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        file << line << "\r\n";
    }
}

// Describes the polygon between two rooms, named after both, such as "room0-room1". Its matrix is
// the identity, so the corners are given in the level's coordinates.
std::string opening(const Room& a, const Room& b, const Vec3 (&corners)[4]) {
    std::string text = "polygon\n{\ncorners(4)\nname(" + a.name() + "-" + b.name() +
                       ")\nplace(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1)\n";
    for (const Vec3& corner : corners) {
        text += format("vertex(%g, %g, %g)\n", corner.x, corner.y, corner.z);
    }
    return text + "}\n";
}

std::string rooms_and_openings() {
    std::string text = "level\n{\n";
    for (Room room{0}; room.number < room_total; ++room.number) {
        text += "level\n{\nname(" + room.name() + ")\n" +
                format("place(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, %d, 0, %d, 1)\n", room.x(), room.z()) +
                "model(#store.mdl)\n}\n";
    }
    for (Room room{0}; room.number < room_total; ++room.number) {
        const auto x = static_cast<f32>(west + room.x()), z = static_cast<f32>(south + room.z());
        // Each room writes only the openings to its next column and next row, so a shared wall
        // gets one opening, not two: 54 this way and 50 the other. The last column and row have no
        // such neighbour.
        if (room.number % columns < columns - 1) {
            const f32 side = x + width;
            text += opening(room, {room.number + 1},
                            {{side, 0, z + depth}, {side, height, z + depth}, {side, height, z}, {side, 0, z}});
        }
        if (room.number / columns < rows - 1) {
            const f32 side = z + depth;
            text += opening(room, {room.number + columns},
                            {{x, 0, side}, {x, height, side}, {x + width, height, side}, {x + width, 0, side}});
        }
    }
    return text + "}\n";
}

// Spreads things over the floor by their number, at least 100 units from the walls. Number 30 gets
// x -1220 + 100 + 150 = -970 and z 1400 + 100 + 190 = 1690. The room's offset is left out, because
// the thing hangs on the room.
std::string object(const char* kind, s32 number, const Room& room) {
    const s32 x = west + 100 + number * 37 % (width - 200);
    const s32 z = south + 100 + number * 53 % (depth - 200);
    return "object\n{\nvalues(1)\n" +
           format("childname(%s %d)\nchildfile(%s)\nhangson(%s)\nproperty(place, %d, 0, %d)\n}\n", kind, number, kind,
                  room.name().c_str(), x, z);
}

/// Places, and what happens while the hero is in them: he is in the first ones all the time.
std::string places_and_events() {
    std::string places, events;
    for (s32 i = 0; i < event_total; ++i) {
        // The first ten are huge and centred on x 0; the other fifty are small and lie at x -5000,
        // far outside the level, whose western edge is at -1220.
        const s32 size = i < events_per_tick ? 20000 : 100;
        places +=
            format("shape\n{\nshapename(place %d)\ntype(3)\nat(%d, 0, 0)\nsize(%d, %d, %d)\nrotation(0, 0, 0)\n}\n", i,
                   i < events_per_tick ? 0 : -5000, size, size, size);
        // The event finds its place by name, so both must use the same i.
        events += format(
            "event\n{\nlinkname(event %d)\ntype(volume)\nobject(hero1)\nscript(happen)\nvalue(1, place %d)\n}\n", i, i);
    }
    return places + events;
}

std::string things() {
    std::string objects, paths, script = "line(NavGridLoad, \"grids/floor\")\n";
    // Numbers the things and counts them at once. It is one ahead of the objects written, hence
    // the count - 1 in the header.
    s32 count = 1;  // the level itself
    s32 patrol_total = 0;
    const auto add = [&](const char* kind, const Room& room) { objects += object(kind, count++, room); };
    objects += "object\n{\nvalues(1)\nchildname(hero1)\nchildfile(hero)\nhangson(" + home.name() + ")\n" +
               format("property(place, %d, 0, %d)\n}\n", west + 550, south + 450);
    ++count;
    for (Room room{0}; room.number < room_total; ++room.number) {
        const s32 x = west + room.x(), z = south + room.z();
        if (room.number != home.number && room.number != far_room.number) {  // there he would chase the hero
            // Must come before add, which raises count: the script has to name the guard by the
            // number he is about to get. The first is guard 2, as the level and the hero come
            // before him.
            script += format("line(Patrol, guard %d, floor, beat %d)\n", count, room.number);
            ++patrol_total;
            add("guard", room);
        }
        // Written for all rooms, also the two without a guard, so that the number of paths is
        // room_total.
        paths += format("path\n{\npoints(4)\npathname(beat %d)\nclosed()\n", room.number);
        for (const auto& [right, up] :
             {std::pair(200, 300), std::pair(900, 300), std::pair(900, 700), std::pair(200, 700)}) {
            // Unlike the places of objects, these points include the room's offset.
            paths += format("point(%d, 0, %d)\n", x + right, z + up);
        }
        paths += "}\n";
    }
    // 220 fires over 60 rooms: four in rooms 0 to 39, three in the others.
    for (s32 i = 0; i < effect_total; ++i) {
        add("fire", {i % room_total});
    }
    // Fills up from 280 to 1960 with 210 lanterns and 1470 markers.
    while (count < object_total) {
        add(count % 8 == 0 ? "lantern" : "marker", {count % room_total});
    }
    // The totals in this header must match the blocks that follow. The start script has one line
    // more than there are patrols, since it loads the grid first.
    return "thing\n{\nvalues(5)\nscripts(2)\n" +
           format("links(%d)\npaths(%d)\ncount(%d)\nobjects(%d)\n", event_total, room_total, event_total, count - 1) +
           "property(class, own, number, 1)\nproperty(shown, own, number, 1)\nproperty(freeze, own, number, 0)\n"
           "property(model, own, text, large)\nproperty(happened, own, number, 0)\n" +
           objects + places_and_events() + paths +
           format("script\n{\nlines(%d)\nscriptname(start)\n", patrol_total + 1) + script +
           "}\nscript\n{\nlines(4)\nscriptname(happen)\nline(?, happened, \"==\", 0)\nline(SavePointSet, 1)\nline(;;)\n"
           "line(SubframeShow, hero1, \"hand\", 1)\n}\n}\n";
}

// Copies the value as it lies in memory, with the host's byte order and any padding. The type of
// the argument decides how many bytes are written, which is why callers spell out u32 or f32.
template <class T>
void append(std::string& bytes, const T& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

/// The light sources of each room: a directory, and then all of them.
std::string lamps() {
    struct Lamp {
        u16 flags = 0x13, unused = 0;
        Vec3 place, direction{}, colour{1, 0.74f, 0.36f};
        f32 strength = 3.6f, flicker = 1;
    };
    std::string directory, sources;
    for (Room room{0}; room.number < room_total; ++room.number) {
        // The entry holds the index of the room's first lamp and then their number: room 13 has 52
        // and 4. It counts lamps, not bytes, so the sources must follow in the order of the rooms.
        append(directory, u32(room.number * lights_per_room));
        append(directory, u32{lights_per_room});
        for (s32 i = 0; i < lights_per_room; ++i) {
            Lamp lamp;
            // Four lamps in a row along the middle of the room, 150, 430, 710 and 990 units from
            // its western wall.
            lamp.place = Vec3{west + room.x() + 150 + 280 * i, 300, south + room.z() + 450};
            append(sources, lamp);
        }
    }
    return directory + sources;
}

/// The floor of all rooms, on which people may walk everywhere.
std::string walk_grid() {
    // 232 cells by 108, both without remainder. Other sizes must divide by the cell too, or the
    // grid would fall short of the floor.
    constexpr s32 cell = 50, across = columns * width / cell, along = rows * depth / cell;
    std::string grid(256, '\0');
    append(grid, u32{1});
    std::string name = "floor";
    name.resize(256);
    grid += name;
    Mat4 place = identity;
    // The centre of the whole floor, x 4580 and z 4100, not its corner.
    place.translation() = Vec3{west + columns * width / 2, 0, south + rows * depth / 2};
    append(grid, place);
    append(grid, along);
    append(grid, across);
    append(grid, f32{cell});
    grid.append(20, '\0');
    // One byte for each of the 25,056 cells, then two more zero bytes for each.
    return grid + std::string(across * along, '\3') + std::string(2 * across * along, '\0');
}

/// How many draws reach the device.
u64 draw_total = 0;

// Replaces only the drawing call of the silent renderer. The count is a global, because the device
// owns the renderer and the benchmark keeps no pointer to it.
class CountingRenderer : public SilentRenderer {
    void draw(const gpu::State&, const gpu::DrawCall&) override { ++draw_total; }
};

// Holds a running title for as long as it lives. The folder is set before the constructor's body
// runs, so build_disc can use it. Title, device and folder are shared by the whole process, so
// only one of these may exist at a time.
class LargeLevel {
  public:
    LargeLevel() {
        start_guest();
        end_title();
        start_sample_title();
        // The files must be there before the volumes point to them and the level is entered.
        build_disc();
        kernel::set_volume_folders(folder, folder / "saves");
        d3d::g_device = {};
        d3d::g_device.backend = std::make_unique<CountingRenderer>();
        const GuestLocal<EngineConfig> config({.width = 640,
                                               .height = 480,
                                               .colour_depth = 32,
                                               .heap_size = 36 << 20,
                                               .heap_descriptors = 50000,
                                               .heap_alignment = 32,
                                               .draw_list_capacity = 225,
                                               .batch_capacity = 30000});
        game_main_set_up(config);
        plug_pad_in();
        *current_level = Levels::day_1;
        level_state_enter(GuestText("large.lev"), empty_text);
        bring_rooms_near_home();
        // Runs outside the timing, so that the first loading and the change to the hall's
        // neighbours are not measured.
        run_frames(60);
    }
    ~LargeLevel() {
        level_state_exit();
        end_title();
        fs::remove_all(folder);
    }

    /// A frame with one tick of the game.
    static void run_frame() {
        const Ptr<InputDevice> pad = pad_controllers[0];
        // Rewinds the recording, so that each frame plays the same eight bytes again.
        pad->recording_offset = 0;
        *(pad->recording + 4).as<f32>() = 1;
        // Sets the clock just past the moment that belongs to tick_count, so that the real time
        // spent does not matter. At 3000 units and 30 ticks a second, tick 10 belongs to 1000 and
        // the clock is set to 1001.
        title_timer_set(*title_clock, *tick_count * *stopwatch_rate / *ticks_per_second + 1);
        level_state_frame();
    }
    static void run_frames(int count) {
        for (int i = 0; i < count; ++i) {
            run_frame();
        }
    }

    // Hangs the hero on the other room's frame as well as moving him, so that his parent and his
    // place agree. The spot is the one where he starts in his own room, 550 and 450 units from its
    // corner.
    static void send_hero_to(const Room& room) {
        const Ptr<SceneFrame> hero = (*hero_actor)->frame;
        scene_frame_change_parent(hero, room_find_by_name(GuestText(room.name()))->frame);
        scene_frame_move(hero, Vec3{west + room.x() + 550, 0, south + room.z() + 450});
        scene_frame_skip_blend(hero);
    }

  private:
    /// Makes the hero's room a hall from which all others are two openings away, until its list of neighbours is full:
    /// nobody acts in rooms farther away.
    static void bring_rooms_near_home() {
        constexpr u32 openings_away = 2;
        RoomRecord& hall = *room_find_by_name(GuestText(home.name()));
        for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
            // Taken anew for each room, since the list grows in this loop. Rooms already listed
            // keep their entry, and once the list is full the rest are passed over.
            const std::span known(hall.neighbours, hall.neighbour_count);
            if (known.size() < std::size(hall.neighbours) &&
                std::ranges::find(known, room, &RoomNeighbour::room) == known.end()) {
                hall.neighbours[hall.neighbour_count++] = {room, openings_away};
            }
        }
        room_table_force_update();
    }

    void build_disc() const {
        const fs::path sample = fs::path(SAMPLE_TITLE).parent_path(), harbour = sample.parent_path() / "harbour";
        constexpr auto everything = fs::copy_options::recursive | fs::copy_options::overwrite_existing;
        // Later copies overwrite earlier ones: the sample title first, then the harbour's parts,
        // then the files made here.
        fs::copy(sample, folder, everything);
        for (const char* part : {"level", "models", "ambience"}) {
            fs::copy(harbour / part, folder, everything);
        }
        // The folder takes the name that the level's model property gives, "large".
        fs::copy(harbour / "models/models/harbour", folder / "models/large", everything);
        write_lines(folder / "models/large/large.lob", rooms_and_openings());
        write_lines(folder / "types/large.lev", things());
        // The stream is a temporary, so the file is closed at the end of this statement, before
        // the level is loaded. The same holds for the grid.
        std::ofstream(folder / "lights6.dat", std::ios::binary) << lamps();
        std::ofstream(folder / "grids/floor.grd", std::ios::binary) << walk_grid();
    }

    /// A pad that plays what is recorded: nothing. Without one, a level pauses.
    static void plug_pad_in() {
        constexpr u32 control_count = 22;
        const Ptr<InputDevice> pad = pad_controllers[0] = heap_new<InputDevice>();
        pad->flags = InputDevice::is_connected | InputDevice::plays_recording;
        pad->control_count = control_count;
        pad->controls = heap_new<InputControl>(control_count);
        // Just enough for the one record that run_frame replays, whose last four bytes are the
        // number it writes at offset 4.
        pad->recording_capacity = 8;
        pad->recording = heap_new<u8>(pad->recording_capacity);
        *active_port = 0;
    }

    // The process number keeps two runs at the same time out of each other's files.
    const fs::path folder = fs::temp_directory_path() / ("large-level-" + std::to_string(getpid()));
};

void FrameOfALargeLevel(benchmark::State& state) {
    LargeLevel level;
    // Entering the level has already drawn 60 frames, which must not count.
    draw_total = 0;
    for (auto _ : state) {
        level.run_frame();
    }
    // The total is divided by the number of iterations, giving draws per frame; the two counters
    // below show the state after the last frame.
    state.counters["draws"] = benchmark::Counter(static_cast<f64>(draw_total), benchmark::Counter::kAvgIterations);
    const auto is_active = [](Ptr<RoomRecord> room) { return room->is_active; };
    state.counters["objects"] = *named_object_count;
    state.counters["rooms"] = static_cast<f64>(std::ranges::count_if(level_rooms.first(*room_count), is_active));
}
BENCHMARK(FrameOfALargeLevel)->Unit(benchmark::kMillisecond);

/// The hero goes to the other end of the level and back: the longest frame until all rooms around him are there.
void ChangeOfRoomsInALargeLevel(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    LargeLevel level;
    bool is_far = false;
    f64 longest_of_all = 0;
    for (auto _ : state) {
        // The first round goes far away, the second comes home, so the 40 rounds hold 20 journeys
        // each way.
        is_far = !is_far;
        level.send_hero_to(is_far ? far_room : home);
        f64 longest = 0;
        // At least 30 frames, and more while resources are still queued. An empty queue alone
        // would not do, as it may be empty before the first frame has asked for anything.
        for (int frame = 0; frame < 30 || *resource_queue_count; ++frame) {
            const auto begin = Clock::now();
            level.run_frame();
            longest = std::max(longest, std::chrono::duration<f64>(Clock::now() - begin).count());
            // Slept after the time is taken, so the pause is not part of the frame.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the loader's turn
        }
        // Reports the worst frame in seconds, not the whole journey. The benchmark's time is thus
        // the mean of the worst frames, and the counter below the worst of them all.
        state.SetIterationTime(longest);
        longest_of_all = std::max(longest_of_all, longest);
    }
    state.counters["longest ms"] = 1000 * longest_of_all;
}
BENCHMARK(ChangeOfRoomsInALargeLevel)->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);

}  // namespace
