// Ends an episode: gives everything back that it had borrowed, and goes on to the next one or back to play.
#include "title/cutscenes/cutscene_episode_end.h"

#include <utility>

#include "guest/format.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_episode_start.h"
#include "title/cutscenes/cutscene_level_changes.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/staging_state.h"
#include "title/drawing/render_device.h"
#include "title/files/archive_list.h"
#include "title/files/resource_loader.h"
#include "title/hud/caption_line.h"
#include "title/levels/level_change.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/sound/sound_stream.h"
#include "title/sound/sound_stream_worker.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

/// Puts a frame where it was, or an object where its own model has taken it.
void give_back(const StagedFrame& staged) {
    const auto place = [](Ptr<SceneFrame> frame, const Mat4& matrix) {
        scene_frame_place(frame, matrix);
        scene_frame_skip_blend(frame);
    };
    if (!*staged_frames_return) {
        if (staged.kind == StagedKind::actor && staged.object && staged.object->models.pose) {
            Mat4 matrix;
            pose_object_get_node_matrix(staged.object->models.pose, 0, matrix);
            place(staged.object->frame, matrix);
        }
    } else if (staged.has_place && *cutscene_level == 0 &&
               (staged.kind != StagedKind::view || *current_cutscene == 33)) {
        place(staged.frame, staged.place);
    }
}

void release_camera(EpisodeRecord& episode) {
    if (const Ptr<CameraSequence> camera = std::exchange(episode.camera, nullptr)) {
        camera_sequence_destroy(camera);
    }
}

void release_actors(const EpisodeRecord& episode, bool has_played) {
    for (const Ptr<StagedFrame> staged : staged_frames(episode)) {
        list_node_unlink(staged->node);
        if (staged->attachment) {
            staged_frame_set_attachment(*staged, nullptr);
            typed_object_destroy_with_members(staged->attachment);
        }
        if (has_played) {
            give_back(*staged);
        }
        heap_free(staged);
    }
    resource_queue_wait();
    camera_sequence_grammar_destroy();
}

void unmount_archive(const EpisodeRecord& episode) {
    archive_list_unmount(GuestText(format_message(episode_archive_format, Ptr<const char>::of(episode.name[0]))));
}

/// Whoever leaves the level does not see what was loaded for the episodes to come.
void drop_next_episodes() {
    for (u32 i = *current_episode_index + 1; i < *episode_step_count && i < episode_limit; ++i) {
        EpisodeRecord& episode = cutscene_episodes[i];
        release_camera(episode);
        release_actors(episode, false);
        unmount_archive(episode);
    }
}

constexpr Ptr<u32> cutscene_stream_word{0x33FEE4};  // cleared together with cutscene_stream

void close_stream() {
    if (const Ptr<SoundStream> stream = std::exchange(*cutscene_stream, nullptr)) {
        sound_stream_stop(stream);
        sound_stream_release(stream);
        *cutscene_stream_word = 0;
        *cutscene_stream_is_started = false;
        sound_stream_wait_for_releases();
    }
}

void mark_seen() {
    const s32 cutscene = *current_cutscene;
    if (cutscene >= 0 && cutscene < static_cast<s32>(std::size(player_progress->seen_cutscenes))) {
        player_progress->seen_cutscenes[cutscene] = 1;
    }
}

void close_cutscene(const EpisodeRecord& last_episode, bool level_ends) {
    if (*game_state != GameState::loading) {
        render_device_finish();
    }
    if (*cutscene_level != 0 && !level_ends) {
        *episode_phase = EpisodePhase::over;
    }
    *current_episode_index = 0;
    *cutscene_clock_sum = 0;
    cutscene_scenery_return_view();
    *view_home_frame = nullptr;
    close_stream();
    unmount_archive(last_episode);
    mark_seen();
    cutscene_episode_end_service();
    cutscene_subtitles_end();
    caption_line_clear();
    staging_state_close();
    cutscene_intro_switch(0);
    cutscene_bars_open();
    *cutscene_is_prepared = false;

    const bool is_chained = std::exchange(*episode_step_count, 0) != 1 && *cutscene_level != 0;
    if (is_chained || level_ends) {
        return;
    }
    if (*current_cutscene == 36) {
        level_change_request(Level::day_6);
    } else if (*episode_phase != EpisodePhase::over) {
        *game_state = GameState::playing;
    }
}

}  // namespace

GUEST_FUNCTION(sub_000D4300, cutscene_episode_end);
void cutscene_episode_end() {
    // The end of a level comes here too, whether or not a cutscene runs.
    if (*episode_step_count == 0 || !*current_episode) {
        *episode_phase = EpisodePhase::start;
        return;
    }
    *cutscene_is_running = false;
    *cutscene_has_ended = true;
    *cutscene_is_paused = false;
    *cutscene_is_skipped = false;

    EpisodeRecord& episode = **current_episode;
    release_camera(episode);
    const bool level_ends = *requested_level != *current_level;  // before its cutscene
    if (level_ends) {
        drop_next_episodes();
    }
    const u32 next = level_ends ? u32{*episode_step_count} : *current_episode_index + 1;
    if (next >= *episode_step_count) {
        cutscene_closing_actions_run();
    }
    if (std::exchange(*cutscene_anchor, nullptr)) {
        cutscene_scenery_return_view();
    }
    cutscene_animation_forget();
    release_actors(episode, true);

    *episode_phase = EpisodePhase::start;
    *closing_fade_is_started = false;
    *current_episode_index = next;
    if (next < *episode_step_count) {
        unmount_archive(episode);
        *cutscene_clock_sum += static_cast<u32>(static_cast<s32>(*cutscene_clock));
        cutscene_episode_set_up();
    } else {
        close_cutscene(episode, level_ends);
    }
}

}  // namespace title
