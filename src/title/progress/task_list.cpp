// A task is added, completed and retired once in a game; ten of them can be on the list at a time.
#include "title/progress/task_list.h"

#include <algorithm>

#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/quest_item_notice.h"
#include "title/hud/task_panel_overlay.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"

namespace title {

namespace {

// Leads each task through the states in the player's progress, from never added over open and
// completed to retired, and keeps a separate list of ten slots with task numbers. Adding a task
// opens it, shows the panel, plays the sound and fills a free slot. Completing changes only the
// state, so the slot stays taken until retiring empties the whole list. The picture and the sound
// come from task_list_load, which has to run before a task is added or the panel raised, and
// task_list_release gives them back.
constexpr u32 task_count = 64;
// Marks a free slot; 0 cannot do this because task 0 is a real task.
constexpr u8 no_task = 255;

constexpr Text task_0_key{0x203CF4, "task_0"};    // also for task 6
constexpr Text task_22_key{0x203B00, "task_22"};  // also for task 23

/// The later tasks have no text.
constexpr Ptr<char> text_keys[] = {
    task_0_key,
    Text{0x203CD8, "task_1"},
    Text{0x203CC0, "task_2"},
    Text{0x203CA8, "task_3"},
    Text{0x203C90, "task_4"},
    Text{0x203C78, "task_5"},
    task_0_key,
    Text{0x203C60, "task_7"},
    Text{0x203C44, "task_8"},
    Text{0x203C30, "task_9"},
    Text{0x203C18, "task_10"},
    Text{0x203C00, "task_11"},
    Text{0x203BE8, "task_12"},
    Text{0x203BCC, "task_13"},
    Text{0x203BB4, "task_14"},
    Text{0x203B9C, "task_15"},
    Text{0x203B8C, "task_16"},
    Text{0x203B74, "task_17"},
    Text{0x203B5C, "task_18"},
    Text{0x203B44, "task_19"},
    Text{0x203B2C, "task_20"},
    Text{0x203B18, "task_21"},
    task_22_key,
    task_22_key,
    Text{0x203AEC, "task_24"},
    Text{0x203AD4, "task_25"},
    Text{0x203ABC, "task_26"},
    Text{0x203AA4, "task_27"},
    Text{0x203A88, "task_28"},
    Text{0x203A6C, "task_29"},
    Text{0x203A50, "task_30"},
    Text{0x203A34, "task_31"},
    Text{0x203A18, "task_32"},
    Text{0x2039FC, "task_33"},
    Text{0x2039E0, "task_34"},
    Text{0x2039C4, "task_35"},
    Text{0x2039A8, "task_36"},
    Text{0x20398C, "task_37"},
    Text{0x203970, "task_38"},
    Text{0x203950, "task_39"},
    Text{0x203934, "task_40"},
    Text{0x203918, "task_41"},
};

/// The picture is in demand while it shows.
void show_panel() {
    // Demands the picture only when the panel is not already showing. A second call in that time
    // just sets the time back to 2, so one showing makes one demand, which task_list_release can
    // match with one release.
    if (!(*task_panel_time > 0)) {
        resource_demand(*task_panel_picture);
    }
    *task_panel_time = 2;
}

}  // namespace

constexpr Ptr<b8> task_panel_is_requested{0x3317C8};
constexpr Ptr<Ptr<ResourceRecord>> task_sound_file{0x3317CC};
constexpr Ptr<Ptr<SoundSample>> task_sound_sample{0x3318E0};  // data of task_sound_file; null: not loaded
constexpr Ptr<Ptr<SoundVoice>> task_sound{0x3318D8};

GUEST_FUNCTION(sub_00051EC0, task_list_load);
void task_list_load() {
    *task_panel_is_requested = false;
    *task_panel_time = 0;
    *task_panel_picture = resource_acquire_idle(Text{0x203D28, "hud\\new task.tga"});

    *task_sound_file = resource_acquire(Text{0x203D08, "menus\\confirm.wav"});
    *task_sound_sample = resource_fetch(*task_sound_file).as<SoundSample>();
    *task_sound = *task_sound_sample ? sound_voice_create_2d(*task_sound_sample, 0) : nullptr;
    // The voice stays null when the sample did not load, and then there is nothing to put into the
    // group.
    if (*task_sound) {
        sound_voice_set_group(*task_sound, *effect_sounds);
    }

    for (u32 task = 0; task < task_count; ++task) {
        // The keys end with task 41. From task 42 on the test keeps the loop from reading past
        // them and stores null.
        task_texts[task] = task < std::size(text_keys) ? game_text_find(text_keys[task]) : nullptr;
    }
}

GUEST_FUNCTION(sub_00052230, task_list_release);
void task_list_release() {
    // A panel that still shows holds a demand on its picture, while a hidden one holds it only
    // idle as task_list_load acquired it. The way of release has to match, so this test must come
    // before the time is cleared.
    if (*task_panel_time > 0) {
        resource_release(*task_panel_picture);
    } else {
        resource_release_idle(*task_panel_picture);
    }
    *task_panel_picture = nullptr;
    *task_panel_time = 0;

    // The voice was made from the sample, so it goes before the sample's file is given back.
    sound_voice_destroy(*task_sound);
    *task_sound = nullptr;
    // Takes back the fetch of task_list_load, but only if that gave a sample. It needs the file
    // pointer, which is cleared further down.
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
    // The range test comes first and guards the index into the states. Open, completed and retired
    // tasks are all turned away, so a repeated call brings no second panel, sound or slot.
    if (task >= task_count || progress.task_states[task] != TaskState::never_added) {
        return;
    }
    constexpr s32 task_quest_item = 25;
    progress.task_states[task] = TaskState::open;
    *opens_on_task_page = true;
    show_panel();
    quest_item_mark_found(task_quest_item);
    sound_voice_play(*task_sound, 0);

    // Takes the first free slot. With all ten taken the search gives the end, and nothing is
    // written.
    u8* const place = std::ranges::find(progress.active_tasks, no_task);
    if (place != std::end(progress.active_tasks)) {
        *place = static_cast<u8>(task);
    }
}

GUEST_FUNCTION(sub_00052300, task_list_count);
u32 task_list_count() {
    const auto& tasks = player_progress->active_tasks;
    // Counts by what is not free: ten slots with seven of them at 255 give 3. Completed tasks
    // still count until they are retired.
    return static_cast<u32>(std::size(tasks) - std::ranges::count(tasks, no_task));
}

GUEST_FUNCTION(sub_00052370, task_list_complete);
void task_list_complete(u16 task) {
    // Tasks that were never added or are already past open keep their state.
    if (task < task_count && player_progress->task_states[task] == TaskState::open) {
        player_progress->task_states[task] = TaskState::completed;
    }
}

GUEST_FUNCTION(sub_000523A0, task_list_retire);
void task_list_retire() {
    ProgressBlock& progress = *player_progress;
    // Only completed tasks move on; the other states stay as they are.
    std::ranges::replace(progress.task_states, s8{TaskState::completed}, s8{TaskState::retired});
    std::ranges::fill(progress.active_tasks, no_task);
    progress.unknown_728[0] = progress.unknown_728[1] = no_task;
    *task_panel_is_requested = false;
}

GUEST_FUNCTION(sub_000523E0, task_list_raise_panel);
void task_list_raise_panel() {
    *task_panel_is_requested = true;
    *opens_on_task_page = true;
    // Uses the same path as a new task, so raising a panel that already shows only renews its
    // time.
    show_panel();
}

}  // namespace title
