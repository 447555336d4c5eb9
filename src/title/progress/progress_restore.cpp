// A new game begins with empty progress; a level begins as the player left it.
#include "title/progress/progress_restore.h"

#include "title/drawing/render_transform.h"
#include "title/hero/hurt/health.h"
#include "title/hud/inventory_counters.h"
#include "title/hud/quest_item_notice.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_record.h"
#include "title/levels/return_point.h"
#include "title/menus/frontend_state.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/progress/save_record.h"
#include "title/progress/task_list.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

// Sets progress up at two moments. progress_new_game_reset empties the saved game and then writes
// the start values that are not 0. progress_level_restore runs for a level that begins: it settles
// the save point, restores the shared object, makes sure the hero has health, and then restores
// the level's own objects from its record in saved_game. Levels outside the stored range only have
// their number noted.
constexpr u32 first_stored_level = Level::day_0, last_stored_level = Level::day_6;

/// Back in the level that he left, the hero appears at its save point; going elsewhere ends the tasks.
void take_up_return_point(Level level) {
    ProgressBlock& progress = *player_progress;
    if (!return_point_is_kept() || progress.return_level <= 0) {
        return;
    }
    if (static_cast<u32>(progress.return_level) == level) {
        progress.save_point = progress.return_save_point;
    } else {
        task_list_retire();
    }
    // The return point serves once; a return_level of 0 means that there is none.
    progress.return_level = 0;
    progress.return_save_point = 0;
}

void restore_health() {
    constexpr Number least_health{0x1FABD0, 50};
    if (player_progress->health <= 0) {
        // Health and its target are set to the same value, so they do not start apart.
        player_progress->health = *hero_health_target = static_cast<f32>(least_health);
    }
}

/// Takes away what the player has collected in the level.
void remove_used_up(const LevelRecord& record) {
    constexpr u32 limit = sizeof(record.used_up) * 8;
    u32 number = 0;
    for (u32 i = 0; i < *named_object_count && number < limit; ++i) {
        const Ptr<NamedObject> object = named_objects[i];
        if (!object || named_object_number(object, class_property, 0) != f32{ObjectClass::collectible}) {
            continue;
        }
        // Each collectible has one bit, eight to a byte: number 10 is bit 2 of byte 1.
        if (record.used_up[number / 8] >> number % 8 & 1) {
            turning_object_deactivate(object);
        }
        // Counts every collectible, also those still there, so the bits fit only while the objects
        // keep their order in named_objects.
        ++number;
    }
}

}  // namespace

GUEST_FUNCTION(sub_00024260, progress_new_game_reset);
void progress_new_game_reset() {
    *saved_game = {};
    render_set_picture_offset(0, 0);
    hero_health_reset();
    quest_items_reset();
    ProgressBlock& progress = *player_progress;
    // These lists start at -1 and 255, so emptying the memory to 0 is not enough for them.
    std::ranges::fill(progress.best_counts, s16{-1});
    progress.best_flight_score = -1;
    progress_block_reset_collectibles();
    inventory_counter_reset();
    std::ranges::fill(progress.active_tasks, u8{255});
}

GUEST_FUNCTION(sub_000246D0, progress_level_restore);
void progress_level_restore() {
    const Level level = *current_level;
    player_progress->level = static_cast<u16>(level);
    if (level < first_stored_level || level > last_stored_level) {
        return;
    }
    take_up_return_point(level);
    // Comes after the return point, so a resumed save point wins over it.
    if (*resumed_save_point) {
        player_progress->save_point = *resumed_save_point;
    }
    LevelRecord& shared = saved_game->shared_object;
    if (shared.is_stored) {
        if (const Ptr<NamedObject> object = named_object_find(shared_object_name)) {
            level_record_restore(shared, object);
        }
    }
    restore_health();
    LevelRecord& record = saved_game->levels[level - first_stored_level];
    // Without a stored record the level stays as it was loaded.
    if (record.is_stored) {
        level_record_restore(record, *root_object);
        remove_used_up(record);
    }
}

}  // namespace title
