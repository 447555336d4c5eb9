// What developers note with the two debug commands is kept in memory and shown nowhere.
#include "title/script/commands/script_speech.h"

#include "hle/runtime_library.h"
#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/hud/caption_line.h"
#include "title/hud/context_action.h"
#include "title/models/model_mesh.h"
#include "title/objects/named_objects.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/script_command.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

namespace title {

static void note(Ptr<char> text) {
    std::snprintf(debug_notice.get(), debug_notice_size, "%s", text.get());
    *debug_notice_end = *game_clock + 1;
}

SCRIPT_COMMAND(sub_00048160, script_debug_text_show);
void script_debug_text_show(Ptr<char> text) {
    note(text);
}

SCRIPT_COMMAND(sub_000481A0, script_debug_number_show);
void script_debug_number_show(f32 number) {
    const GuestLocal<char[debug_notice_size]> text;
    hle::crt_sprintf(text.ptr().as<char>(), Text{0x201AE8, "%f"}, f64{number});
    note(text.ptr().as<char>());
}

/// At doors nobody speaks to the hero, nor while he is offered one of the actions.
static bool hero_is_engaged() {
    constexpr u32 silencing_action = 1;
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero || hero->behaviour_state != Behaviour::hero) {
        return false;
    }
    const u32 action = context_action_get();
    const HeroState state = hero->controller.as<HeroController>()->state;
    return action == ContextAction::door || action == silencing_action || state == HeroState::start_door ||
           state == HeroState::door;
}

SCRIPT_COMMAND(sub_00048220, script_speech_play);
void script_speech_play(OrNone<NamedObject> speaker, Ptr<char> key) {
    if (!*cutscene_is_starting && !hero_is_engaged()) {
        speech_speak(speaker.as<ActorRecord>(), key);
    }
}

SCRIPT_COMMAND(sub_00048280, script_speech_get_running);
void script_speech_get_running(f32& result) {
    result = *speech_state != 0;
}

SCRIPT_COMMAND(sub_000482A0, script_subtitle_show);
void script_subtitle_show(Ptr<char> key) {
    const Ptr<char> text = *key ? game_text_find(key) : empty_text;
    if (text) {
        caption_line_show(text);
    }
}

SCRIPT_COMMAND(sub_000482F0, script_speech_fade_out);
void script_speech_fade_out() {
    speech_fade_out();
}

SCRIPT_COMMAND(sub_00048300, script_speech_wait);
bool script_speech_wait() {
    return *speech_state == 0;
}

}  // namespace title
