// A task is added, completed and retired once in a game; ten of them can be on the list at a time.
#include "title/progress/task_list.h"

#include <algorithm>

#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/quest_item_notice.h"
#include "title/hud/task_panel_overlay.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/progress/task_list_texts.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"

namespace title {

namespace {

enum TaskState : s8 { never_added = 0, open = 1, completed = 2, retired = 3 };

constexpr u32 task_count = 64;
constexpr u8 no_task = 255;

/// The later tasks have no text.
constexpr Ptr<char> text_keys[] = {
    task_0_key,  task_1_key,  task_2_key,  task_3_key,  task_4_key,  task_5_key,  task_0_key,  task_7_key,  task_8_key,
    task_9_key,  task_10_key, task_11_key, task_12_key, task_13_key, task_14_key, task_15_key, task_16_key, task_17_key,
    task_18_key, task_19_key, task_20_key, task_21_key, task_22_key, task_22_key, task_24_key, task_25_key, task_26_key,
    task_27_key, task_28_key, task_29_key, task_30_key, task_31_key, task_32_key, task_33_key, task_34_key, task_35_key,
    task_36_key, task_37_key, task_38_key, task_39_key, task_40_key, task_41_key,
};

/// The picture is in demand while it shows.
void show_panel() {
    if (!(*task_panel_time > 0)) {
        resource_demand(*task_panel_picture, true);
    }
    *task_panel_time = 2;
}

}  // namespace

GUEST_FUNCTION(sub_00051EC0, task_list_load);
void task_list_load() {
    *task_panel_is_requested = false;
    *task_panel_time = 0;
    *task_panel_picture = resource_acquire_idle(task_panel_name);

    *task_sound_file = resource_acquire(task_sound_name, false);
    *task_sound_sample = resource_fetch(*task_sound_file, false).as<SoundSample>();
    *task_sound = *task_sound_sample ? sound_voice_create_2d(*task_sound_sample, 0) : nullptr;
    if (*task_sound) {
        sound_voice_set_group(*task_sound, *effect_sounds);
    }

    for (u32 task = 0; task < task_count; ++task) {
        task_texts[task] = task < std::size(text_keys) ? game_text_find(text_keys[task]) : nullptr;
    }
}

GUEST_FUNCTION(sub_00052230, task_list_release);
void task_list_release() {
    if (*task_panel_time > 0) {
        resource_release(*task_panel_picture);
    } else {
        resource_release_idle(*task_panel_picture);
    }
    *task_panel_picture = nullptr;
    *task_panel_time = 0;

    sound_voice_destroy(*task_sound);
    *task_sound = nullptr;
    if (*task_sound_sample) {
        --(*task_sound_file)->fetch_count;
    }
    resource_release(*task_sound_file);
    *task_sound_file = nullptr;
    *task_sound_sample = nullptr;
}

GUEST_FUNCTION(sub_00052260, task_list_add);
void task_list_add(u16 task) {
    ProgressBlock& progress = *player_progress;
    if (task >= task_count || progress.task_states[task] != never_added) {
        return;
    }
    constexpr s32 task_quest_item = 25;
    progress.task_states[task] = open;
    *opens_on_task_page = true;
    show_panel();
    quest_item_mark_found(task_quest_item);
    sound_voice_play(*task_sound, 0);

    u8* const place = std::ranges::find(progress.active_tasks, no_task);
    if (place != std::end(progress.active_tasks)) {
        *place = static_cast<u8>(task);
    }
}

GUEST_FUNCTION(sub_00052300, task_list_count);
u32 task_list_count() {
    const auto& tasks = player_progress->active_tasks;
    return static_cast<u32>(std::size(tasks) - std::ranges::count(tasks, no_task));
}

GUEST_FUNCTION(sub_00052370, task_list_complete);
void task_list_complete(u16 task) {
    if (task < task_count && player_progress->task_states[task] == open) {
        player_progress->task_states[task] = completed;
    }
}

GUEST_FUNCTION(sub_000523A0, task_list_retire);
void task_list_retire() {
    ProgressBlock& progress = *player_progress;
    std::ranges::replace(progress.task_states, s8{completed}, s8{retired});
    std::ranges::fill(progress.active_tasks, no_task);
    progress.unknown_728[0] = progress.unknown_728[1] = no_task;
    *task_panel_is_requested = false;
}

GUEST_FUNCTION(sub_000523E0, task_list_raise_panel);
void task_list_raise_panel() {
    *task_panel_is_requested = true;
    *opens_on_task_page = true;
    show_panel();
}

}  // namespace title
