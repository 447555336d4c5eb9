// Scripts leave their speech out while a cutscene is starting. A flag that stays set silences a whole level, so its
// changes are logged too, with what has set it.
#include "extras/traces/speech_trace.h"

#include <strings.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <iterator>
#include <map>
#include <mutex>
#include <string>
#include <thread>

#include "app/settings.h"
#include "extras/checked_reads.h"
#include "extras/traces/script_trace.h"
#include "extras/traces/trace_time.h"
#include "platform/switches.h"
#include "title/hero/controller.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"

namespace extras {
namespace {

using namespace std::chrono_literals;
using namespace title;

// Logs the speech commands of scripts and, from a second thread, changes of the cutscene flag,
// speech state and level. The first call of trace_speech prints the state and starts watch_speech,
// which looks at the game's globals about every 50 ms. A StartCutScene command is only remembered
// as the cause, which both threads quote while the flag is set. The lock guards that text, since
// one thread may replace it while the other reads it.
std::mutex lock;  // for the cause
std::string cutscene_cause;

// Returns a copy made under the lock, so the caller can print it after the lock is released.
std::string cause() {
    const std::scoped_lock guard(lock);
    return cutscene_cause;
}

std::string state_text() {
    // Read once, so that the flag and the cause in a line agree.
    const bool is_starting = *cutscene_is_starting;
    const Ptr<ActorRecord> hero = checked(*hero_actor);
    const Ptr<HeroController> controller = hero ? checked(hero->controller.as<HeroController>()) : nullptr;
    char text[400];
    // The string from cause() lives until this whole call ends, so its c_str may be passed here. A
    // long cause can push the last values past the 400 characters; snprintf then cuts the text and
    // still ends it.
    std::snprintf(text, sizeof(text),
                  "cutscene flag %u%s%s | speech state %u stream %08X sound %08X | counter %u level %u | "
                  "player +2C 0x%X corvel state 0x%X",
                  is_starting, is_starting ? " set by " : "", is_starting ? cause().c_str() : "", u32{*speech_state},
                  speech_stream->address, speech_emitter->address, *intro_cutscene_count, u32{*current_level},
                  hero ? static_cast<u32>(hero->behaviour_state) : 0,
                  controller ? static_cast<u32>(controller->state) : 0);
    return text;
}

/// What the game tells about speech without a script's command.
void watch_speech() {
    constexpr f64 patience = 300;  // seconds for a cutscene to start
    // What is already set when the thread starts is no change and gets no line here; trace_speech
    // has printed it before.
    bool was_starting = *cutscene_is_starting, has_warned = false;
    SpeechState last_state = *speech_state;
    Level last_level = *current_level;
    f64 start = trace_time();
    // The pause comes after each pass, so a change that is undone within 50 ms can go unseen.
    for (;; std::this_thread::sleep_for(50ms)) {
        const bool is_starting = *cutscene_is_starting;
        const SpeechState state = *speech_state;
        const Level level = *current_level;
        const f64 now = trace_time();
        const bool has_changed = is_starting != was_starting;
        if (has_changed || state != last_state || level != last_level) {
            std::fprintf(stderr, "[SPEECH] %9.2f s %s%s%s | %s\n", now,
                         !has_changed  ? ""
                         : is_starting ? "cutscene flag SET "
                                       : "cutscene flag cleared ",
                         state != last_state ? "speech state changed " : "",
                         level != last_level ? "level changed " : "", state_text().c_str());
        }
        // Each flip of the flag starts the wait anew and allows another warning. With the flag set
        // at 100 s, one warning comes in the first pass after 400 s, and no second one until the
        // flag has flipped again.
        if (has_changed) {
            start = now;
            has_warned = false;
        }
        if (is_starting && !has_warned && now - start > patience) {
            has_warned = true;
            std::fprintf(stderr,
                         "[SPEECH] %9.2f s cutscene flag set for %.0f s by %s: ordinary speech is being skipped\n", now,
                         now - start, cause().c_str());
        }
        was_starting = is_starting;
        last_state = state;
        last_level = level;
    }
}

// The whole name must match, but case doesn't count: "playspeech" matches "PlaySpeech".
bool is_one_of(const ScriptCommandDesc& command, std::initializer_list<const char*> names) {
    return std::ranges::any_of(names, [&](const char* name) { return strcasecmp(command.name, name) == 0; });
}

/// Logs a line, unless its script has only repeated it: a waiting command runs in every frame.
void log_command(const std::string& line, std::string* last_line) {
    // Only the line just before is compared, so two commands in turn are both logged each time.
    // Without last_line, for a script not yet in the map, every line is written.
    if (!last_line || *last_line != line) {
        std::fprintf(stderr, "[SPEECH] %9.2f s %s\n", trace_time(), line.c_str());
    }
    if (last_line) {
        *last_line = line;
    }
}

}  // namespace

bool speech_is_traced() {
    static const bool is_switched_on = platform::is_switched_on("RECOMP_SPEECH_TRACE");
    // The switch is fixed at the first call, while the setting is asked each time and can turn the
    // trace on during a run.
    return is_switched_on || app::settings().debug_logs;
}

void trace_speech(const ScriptCommandDesc& command, ScriptContext& context, Ptr<ScriptArgument> arguments) {
    static std::map<const ScriptContext*, std::string> last_lines;  // of scripts that have spoken
    static std::once_flag start;
    // However many commands follow, there is one opening line and one watching thread, which is
    // detached because its loop has no end.
    std::call_once(start, [] {
        std::fprintf(stderr, "[SPEECH] trace on | %s\n", state_text().c_str());
        std::thread(watch_speech).detach();
    });

    const auto write_call = [&] {
        return std::string(command.name) + "(" + script_arguments_text(command, arguments) + ")";
    };
    // Returns without a line, even for a script that has spoken. The watching thread reports the
    // flag's change and quotes this text.
    if (is_one_of(command, {"StartCutScene"})) {
        const std::scoped_lock guard(lock);
        cutscene_cause = write_call();
        return;
    }
    if (is_one_of(command, {"PlaySpeech", "Subtitle"})) {
        // An entry that exists keeps its last line, so a repeated command is still recognised.
        // FadeOutSpeech and WaitForSpeech make no entry: they are logged themselves, but don't
        // cause later commands of their script to be.
        last_lines.try_emplace(&context);
    }
    const bool speaks = is_one_of(command, {"PlaySpeech", "Subtitle", "FadeOutSpeech", "WaitForSpeech"});
    const auto known = last_lines.find(&context);
    std::string* const last_line = known == last_lines.end() ? nullptr : &known->second;
    if (!speaks && !last_line) {
        return;
    }
    char place[16];
    std::snprintf(place, sizeof(place), "ctx %08X", guest::address_of(&context));
    if (speaks) {
        const bool is_skipped = *cutscene_is_starting && is_one_of(command, {"PlaySpeech"});
        // The state is part of the line, so a waiting command is logged again when the state
        // changes.
        log_command(
            write_call() + " " + place + " | " + state_text() + (is_skipped ? " | SKIPPED: cutscene flag set" : ""),
            last_line);
    } else {
        log_command(std::string("  ") + place + " " + write_call(), last_line);
    }
}

}  // namespace extras
