// Plays an episode frame by frame, until its camera has come to the end or the player has seen enough.
#include "title/cutscenes/cutscene_episode_driver.h"

#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/cutscenes/cutscene_episode_end.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_light_table.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/staged_cutscene.h"
#include "title/cutscenes/talking_frames.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/screen_fade.h"
#include "title/files/resource_loader.h"
#include "title/input/active_pad.h"
#include "title/input/controller_mapping.h"
#include "title/input/pad_port.h"
#include "title/lights/light_pool.h"
#include "title/sound/sound_stream.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

constexpr s32 ending_cutscene = 40;

/// Whether a control was pressed since the last picture. A press lasts for one tick, and a slow picture has several.
static bool was_pressed(const InputControl& control) {
    const f64 pressed_at = f64{control.repeat_deadline} - *double_press_time;
    const f64 passed = *frame_clock_seconds - pressed_at;
    return control.press || (control.value > control.press_threshold && passed >= 0 && passed < *effect_frame_time);
}

GUEST_FUNCTION(sub_000D1560, cutscene_episode_skip_requested);
bool cutscene_episode_skip_requested() {
    const Ptr<InputDevice> pad = *active_pad;
    const s32 cutscene = *current_cutscene;
    const bool is_known = cutscene >= 0 && cutscene < static_cast<s32>(std::size(player_progress->seen_cutscenes));
    if (!pad || !is_known || !player_progress->seen_cutscenes[cutscene] ||
        !(was_pressed(pad->controls[*confirm_control]) || was_pressed(pad->controls[*second_confirm_control]))) {
        return false;
    }
    if (cutscene != ending_cutscene) {
        *cutscene_is_skipped = true;
    }
    return true;
}

namespace {

bool is_last_episode() {
    return *current_episode_index == *episode_step_count - 1;
}

bool can_start(const EpisodeRecord& episode) {
    const SoundStreamStatus sound = sound_stream_get_status(*cutscene_stream);
    return !(episode.camera && camera_sequence_loading(episode.camera)) &&
           (sound == SoundStreamStatus::ready || sound == SoundStreamStatus::ended) &&  // ended: it cannot be played
           cutscene_actors_are_ready();
}

void start(const EpisodeRecord& episode) {
    talking_frames_start();
    staged_frames_place(episode);
    if (*cutscene_level == 0) {
        screen_fade_start_to_picture(0.1f);
    }
    *episode_phase = EpisodePhase::running;

    resource_queue_set_priority(1);
    if (episode.camera) {
        camera_sequence_start(episode.camera, *view_camera);
    }
    *cutscene_is_running = true;
    resource_queue_set_priority(0);
    if (!*cutscene_stream_is_started) {
        *cutscene_lights_pending = true;
        cutscene_stream_start();
    }
    cutscene_bars_close();
    light_pool_mark_all();
}

/// Whether the picture has to begin to fade, so that it is black at the end of the camera's way.
bool fade_is_due(const EpisodeRecord& episode) {
    constexpr s32 cutscene_without_fade = 35;
    if (*closing_fade_is_started || *current_cutscene == cutscene_without_fade || !episode.camera) {
        return false;
    }
    const u32 lead = *current_cutscene == ending_cutscene ? 30 : 20;
    return static_cast<u32>(episode.camera->length) - lead < static_cast<u32>(static_cast<s32>(*cutscene_clock));
}

void start_closing_fade() {
    // The ending fades between its episodes only when the player skips one.
    const bool goes_on = *cutscene_level == static_cast<u32>(ending_cutscene) && !cutscene_episode_skip_requested() &&
                         !is_last_episode();
    if (!goes_on) {
        *closing_fade_is_started = true;
        screen_fade_start_to_black(0.5f);
    }
}

/// Moves the camera on and tells whether the episode is over.
bool advance(const EpisodeRecord& episode) {
    // Cutscene_clock after which the last episode of cutscene 40 may end.
    constexpr Number ending_cutscene_length{0x209974, 600};
    const bool goes_on = episode.camera && camera_sequence_update(episode.camera);
    const bool is_ending = *current_cutscene == ending_cutscene;
    const bool may_end = !goes_on || (is_ending && is_last_episode() && *cutscene_clock > ending_cutscene_length) ||
                         (screen_fade_is_black() && *cutscene_is_skipped);
    return may_end && (is_ending || *cutscene_is_skipped || !*cutscene_stream ||
                       sound_stream_get_status(*cutscene_stream) != SoundStreamStatus::playing);
}

}  // namespace

GUEST_FUNCTION(sub_000D4670, cutscene_episode_update);
void cutscene_episode_update() {
    if (!*current_episode) {
        return;
    }
    const EpisodeRecord& episode = **current_episode;
    if (*episode_phase == EpisodePhase::start) {
        if (can_start(episode)) {
            start(episode);
        }
        return;
    }
    if (*episode_phase != EpisodePhase::running || *cutscene_is_paused) {
        return;
    }

    staged_cutscene_update();
    *cutscene_is_running = true;
    cutscene_episode_frame_service();
    cutscene_timeline_update();
    talking_frames_update();

    if (cutscene_episode_skip_requested() || fade_is_due(episode)) {
        start_closing_fade();
    }
    resource_queue_set_priority(1);
    if (advance(episode)) {
        cutscene_episode_end();
    }
    resource_queue_set_priority(0);
}

}  // namespace title
