// Logs the places of 3-D sounds beside the hero's own.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>

#include "hle/dsound/voice_loudness.h"
#include "hle/extras.h"
#include "platform/switches.h"
#include "title/actors/actor_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace hle {
namespace {

// Prints the place, distance and gain of a voice next to the hero's place. trace_position checks
// the switch and the total of lines, then asks is_due, which remembers when each buffer last had a
// line. A line counts towards the total only when it is printed.
constexpr u32 most_lines = 30001;   // in a run
constexpr u64 line_interval = 500;  // ms between the lines of a buffer

struct LastLine {
    u32 buffer;  // 0: free
    u64 time;    // ms
};

/// Whether it is time for a buffer's next line.
bool is_due(u32 buffer, u64 now) {
    static LastLine table[256];
    auto last =
        std::find_if(std::begin(table), std::end(table), [&](const LastLine& line) { return line.buffer == buffer; });
    if (last == std::end(table)) {
        // A buffer without an entry takes the first free one; static storage starts as zeros, so
        // at first all are free.
        last = std::find_if(std::begin(table), std::end(table), [](const LastLine& line) { return !line.buffer; });
    }
    if (last == std::end(table)) {
        // In a full table the low 8 bits choose whose entry is replaced: buffer 0x80001234 takes
        // entry 0x34, which is 52. The buffer that loses its entry counts as new when it comes
        // again.
        last = &table[buffer & 255];
    }
    // After a line at 1000 ms, a call at 1499 is refused and one at 1500 passes. An entry just
    // taken over holds another number, so its new buffer gets a line at once.
    if (last->buffer == buffer && now - last->time < line_interval) {
        return false;
    }
    *last = {buffer, now};
    return true;
}

/// The hero's place in the world; the origin while there is no hero.
Vec3 hero_position() {
    const Ptr<title::ActorRecord> hero = *title::hero_actor;
    const auto is_object = [](u32 address) {
        // The upper bound leaves room for a whole SceneFrame below 0x84000000, so a read of one
        // doesn't run past that end.
        return address >= 0x80000000 && address < 0x84000000 - sizeof(title::SceneFrame);
    };
    if (!is_object(hero.address)) {
        return {};
    }
    const Ptr<title::SceneFrame> frame = hero->frame;
    return is_object(frame.address) ? frame->worlds[frame->current % 2].translation() : Vec3{};
}

}  // namespace

void trace_position(const Voice& voice) {
    static const bool is_on = platform::is_switched_on("RECOMP_DS3D_TRACE");
    static u32 lines = 0;
    if (!is_on || lines == most_lines) {
        return;
    }
    const auto time = std::chrono::steady_clock::now().time_since_epoch();
    const u64 now = static_cast<u64>(std::chrono::duration_cast<std::chrono::milliseconds>(time).count());
    if (!is_due(voice.object, now)) {
        return;
    }
    ++lines;
    // Measured from the origin of the voice's own coordinates, not from the hero's place.
    const f32 distance = std::sqrt(voice.x * voice.x + voice.y * voice.y + voice.z * voice.z);
    const Vec3 at = hero_position();
    std::fprintf(stderr,
                 "[DS3D] %8.2f s buf %08X pos %.0f %.0f %.0f dist %.0f min %.0f max %.0f level %.3f playing "
                 "%d | corvel %.0f %.0f %.0f\n",
                 static_cast<f64>(now) / 1000, voice.object, voice.x, voice.y, voice.z, distance, voice.min_distance,
                 voice.max_distance, voice.is_3d ? distance_gain(voice) : 1, voice.playing, at.x, at.y, at.z);
}

}  // namespace hle
