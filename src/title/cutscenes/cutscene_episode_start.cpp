// How a cutscene begins where the game's own code is missing.
//
// Only the game knows how its cutscene files are named, so it runs its own start. Others find the camera sequence of an
// episode in a folder with the name of the episode.
#include "title/cutscenes/cutscene_episode_start.h"

#include <algorithm>
#include <cctype>
#include <cstring>
#include <utility>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_actor.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_end.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_level_changes.h"
#include "title/cutscenes/cutscene_light_table.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/staging_state.h"
#include "title/drawing/render_device.h"
#include "title/effects/screen/screen_fade.h"
#include "title/files/archive_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_loader.h"
#include "title/lights/light_pool.h"
#include "title/rooms/room_table.h"
#include "title/script/commands/script_level_flow.h"
#include "title/sound/sound_stream.h"
#include "title/sound/sound_voice.h"
#include "title/sound/speech.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"
#include "title/text/text_layout.h"

namespace title {

constexpr std::size_t file_name_size = 264;

static void store(std::string_view text, Ptr<char> out, std::size_t size) {
    text = text.substr(0, size - 1);
    std::memcpy(out.get(), text.data(), text.size());
    out[static_cast<std::ptrdiff_t>(text.size())] = '\0';
}

/// The cutscene's name in capitals, without the mark that some have.
static std::string episode_name(Ptr<char> cutscene_name) {
    constexpr Text cutscene_name_mark{0x208AFC, "SCENE_"};  // cut out of the upper-case name of a cutscene
    std::string name = format_message(Text{0x209968, "scene_%s"}, cutscene_name);
    std::ranges::transform(name, name.begin(),
                           [](char c) { return static_cast<char>(std::toupper(static_cast<u8>(c))); });
    if (const std::size_t mark = name.find(cutscene_name_mark.get()); mark != name.npos) {
        name.erase(mark, std::strlen(cutscene_name_mark.get()));
    }
    return name;
}

constexpr Ptr<u32> cutscene_start_word{0x33F8F8};  // cleared at the start of a cutscene; nobody is known to read it

static void open_scene(Ptr<char> room_name) {
    if (*episode_step_count == 0) {
        *cutscene_start_word = 0;
        speech_close();
        staging_state_open();
        light_pool_mark_all();
    }
    if (*cutscene_level == 0) {
        screen_fade_start_to_black(0.1f);
    }
    *cutscene_anchor = *room_name ? room_find_by_name(room_name) : nullptr;
    if (*cutscene_anchor) {  // afterwards the view is back with the hero, wherever it was before
        const Ptr<RoomRecord> home = room_find_by_frame((*hero_actor)->frame);
        *view_home_frame = home ? home->frame : nullptr;
        cutscene_scenery_move_view_to_room(room_name);
    }
}

/// Loads the next episode of the cutscene. In a cutscene level the sound of the whole cutscene is opened before.
static void load_episode(Ptr<char> cutscene_name) {
    constexpr f32 frame_rate = 30;
    constexpr Text episode_file_format{0x209960, "%s.seq"};  // file of the camera sequence
    EpisodeRecord& episode = cutscene_episodes[*episode_step_count];
    episode = {};
    store(episode_name(cutscene_name), Ptr<char>::of(episode.name[0]), sizeof(episode.name));
    const GuestText folder(format_message(episode_archive_format, Ptr<char>::of(episode.name[0])));
    archive_list_mount(folder, folder);
    const FileFolder files(folder);
    if (*cutscene_level != 0) {
        cutscene_stream_open();
    }

    const GuestText number(format_message(Text{0x20995C, "%d"}, *episode_step_count));
    store(format_message(episode_file_format, {cutscene_name, Ptr<char>{number}}), cutscene_file_name, file_name_size);
    resource_queue_set_priority(1);
    *current_episode = Ptr<EpisodeRecord>::of(episode);
    ++*episode_step_count;
    episode.camera = camera_sequence_load(cutscene_file_name, frame_rate, cutscene_actor_create);
    resource_queue_set_priority(0);
}

static void start_episode(Ptr<char> cutscene_name, Ptr<char> room_name) {
    if (*episode_phase == EpisodePhase::over || *episode_step_count >= episode_limit) {
        return;
    }
    if (*game_state != GameState::loading) {
        render_device_finish();
    }
    for (const Ptr<b8> mark : {cutscene_is_skipped, flicker_group_is_on, cutscene_has_ended, cutscene_is_running}) {
        *mark = false;
    }
    *timeline_step = 0;
    *staged_frames_return = true;
    cutscene_intro_prepare(0);
    if (!*cutscene_is_prepared) {
        cutscene_episode_start_prepare();
    }
    open_scene(room_name);
    store(format_message(text_format, cutscene_name), cutscene_file_name, file_name_size);
    if (*intro_cutscene_count != 1) {
        game_state_set(GameState::cutscene);
    }
    camera_sequence_grammar_create();
    load_episode(cutscene_name);
    if (*episode_step_count == 1) {
        cutscene_intro_switch(1);
    }
    if (*cutscene_level == 0) {
        cutscene_opening_actions_run();
    }
    *episode_phase = EpisodePhase::start;
}
GUEST_SUBSTITUTE(sub_000D3EF0, start_episode);

/// Opens the sound of the cutscene, which lies beside its first camera sequence and has the same name.
static void open_stream() {
    if (*cutscene_stream) {
        return;
    }
    const GuestText folder(format_message(episode_archive_format, Ptr<char>::of(cutscene_episodes[0].name[0])));
    const FileFolder files(folder);
    const std::string name = cutscene_file_name.get();
    const GuestText sound(name.substr(0, name.find(name_separator.get())) + name_separator.get());
    *cutscene_stream = sound_stream_open(sound, 0, 0);
    *cutscene_stream_is_started = false;
}
GUEST_SUBSTITUTE(sub_000CEA80, open_stream);

/// Outside the cutscene levels nobody else opens the sound.
static void switch_intro(u32 on) {
    if (on) {
        cutscene_stream_open();
    }
}
GUEST_SUBSTITUTE(sub_000CED80, switch_intro);

/// Lets the subtitles of the next cutscene be shown.
static void prepare_intro(u32) {
    std::ranges::fill(subtitle_is_shown, false);
}
GUEST_SUBSTITUTE(sub_000CF730, prepare_intro);

/// Gives the voices of the subtitles back.
static void end_subtitles() {
    for (Ptr<SoundVoice>& voice : subtitle_voices) {
        if (voice) {
            sound_voice_destroy(std::exchange(voice, nullptr));
        }
    }
}
GUEST_SUBSTITUTE(sub_000CFA30, end_subtitles);

}  // namespace title
