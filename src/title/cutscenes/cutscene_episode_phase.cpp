// Begins the cutscene of a cutscene level, and sets each of its episodes up.
//
// One word, episode_phase, says how far a cutscene is. cutscene_episode_start sets it to `start`. From there two ways
// lead to `running`: in a cutscene level the phase step below takes the whole cutscene there in one frame; elsewhere
// cutscene_episode_update waits with it, frame by frame, until all is loaded. cutscene_episode_end leads back to
// `start`, or to `over` when a level follows.
#include "title/cutscenes/cutscene_episode_phase.h"

#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_end.h"
#include "title/cutscenes/cutscene_episode_start.h"
#include "title/cutscenes/cutscene_level_changes.h"
#include "title/cutscenes/cutscene_light_table.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/talking_frames.h"
#include "title/drawing/render_device.h"
#include "title/files/resource_loader.h"
#include "title/models/model_instance.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

constexpr s32 ending_cutscene = 40;  // of several episodes, each with a name of its own
constexpr u32 first_cutscene_level = 31;

std::vector<Ptr<StagedFrame>> staged_frames(const EpisodeRecord& episode) {
    std::vector<Ptr<StagedFrame>> staged;
    for (const Ptr<StagedFrame> frame : records<StagedFrame>(episode.actors)) {
        staged.push_back(frame);
    }
    return staged;
}

void staged_frame_set_attachment(StagedFrame& staged, Ptr<TypedObject> attachment) {
    if (staged.kind == StagedKind::prop || staged.kind == StagedKind::view) {
        scene_frame_set_hook(staged.frame, attachment);
    } else if (staged.kind == StagedKind::face) {
        model_instance_set_morph_weights(staged.frame.as<ModelInstance>(), attachment);
    }
}

void staged_frames_place(const EpisodeRecord& episode) {
    for (const Ptr<StagedFrame> staged : staged_frames(episode)) {
        if (staged->has_place) {
            scene_frame_copy_world_matrix(staged->frame, staged->place);
            scene_frame_place(staged->frame, identity);
            scene_frame_skip_blend(staged->frame);
        }
        if (staged->attachment) {
            staged_frame_set_attachment(*staged, staged->attachment);
        }
    }
}

/// Shows black pictures while the camera sequence of an episode loads.
static void wait_for_camera(const EpisodeRecord& episode) {
    constexpr Vec4 black{0, 0, 0, 0};
    while (episode.camera && camera_sequence_loading(episode.camera)) {
        render_frame_begin(&black, nullptr);
        render_frame_end();
    }
}

/// Loads the episodes of the level's cutscene.
static void start_level_cutscene() {
    const auto start = [](u32 index, Ptr<char> name) {
        *current_cutscene = static_cast<s32>(*current_level - first_cutscene_level);
        cutscene_episode_start(name, empty_text);
        wait_for_camera(cutscene_episodes[index]);
    };
    if (*cutscene_level != ending_cutscene) {
        return start(0, cutscene_names[*current_level - first_cutscene_level]);
    }
    for (u32 i = 0; i < episode_limit && *chained_cutscene_names[i]; ++i) {
        start(i, chained_cutscene_names[i]);
    }
}

GUEST_FUNCTION(sub_000D41D0, cutscene_episode_phase_step);
bool cutscene_episode_phase_step() {
    if (*cutscene_level == 0) {
        return true;
    }
    if (*episode_phase == EpisodePhase::over) {
        *episode_phase = EpisodePhase::changing_level;
        return false;
    }
    if (*episode_phase == EpisodePhase::start) {
        start_level_cutscene();
        *current_episode_index = 0;
        *cutscene_clock_sum = 0;
        cutscene_bars_close();
        cutscene_episode_set_up();
    }
    return true;
}

GUEST_FUNCTION(sub_000D3DC0, cutscene_episode_set_up);
void cutscene_episode_set_up() {
    cutscene_opening_actions_run();
    if (*current_episode_index == 0) {
        cutscene_stream_open();
    }
    EpisodeRecord& episode = cutscene_episodes[*current_episode_index];
    *current_episode = Ptr<EpisodeRecord>::of(episode);
    talking_frames_start();
    staged_frames_place(episode);

    resource_queue_set_priority(1);
    if (episode.camera) {
        camera_sequence_start(episode.camera, *view_camera);
    }
    *cutscene_is_running = true;
    *cutscene_lights_pending = true;
    resource_queue_set_priority(0);
    cutscene_stream_start();
    *episode_phase = EpisodePhase::running;
}

}  // namespace title
