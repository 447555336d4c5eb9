// What a new game clears, and what a level remembers.
#include "title/progress/progress_restore.h"

#include <bit>

#include "support/heap_test.h"
#include "title/level_files/level_object_loader.h"
#include "title/menus/frontend_state.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/progress/save_record.h"
#include "title/progress/task_list.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

using namespace title;

namespace {

using ProgressRestoreTest = HeapTest;

TEST_F(ProgressRestoreTest, ANewGameBeginsEmpty) {
    // The record is filled with 0x55 first, so every value found below must have been written by
    // the reset. Zero is a possible result for the best counts and scores, which is why they begin
    // at -1.
    std::memset(static_cast<void*>(saved_game.get()), 0x55, sizeof(*saved_game));
    progress_new_game_reset();
    const ProgressBlock& progress = *player_progress;
    EXPECT_EQ(saved_game->levels[3].used_up[5], 0);
    EXPECT_EQ(progress.bean_count, 0);
    EXPECT_EQ(progress.best_counts[5], -1);
    EXPECT_EQ(progress.best_flight_score, -1);
    EXPECT_EQ(progress.quest_item_values[38], -1);
    EXPECT_EQ(progress.active_tasks[9], 255);
    EXPECT_EQ(progress.task_states[63], 0);
}

TEST_F(ProgressRestoreTest, CollectedThingsStayAway) {
    // Joins the names of the objects that are switched off, in the order of the object list.
    const auto taken = [] {
        std::string names;
        for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
            names += object->flags & NamedObject::switched_off ? object->name.get() : "";
        }
        return names;
    };
    const auto type = heap_new<ObjectTypeDef>(), other_type = heap_new<ObjectTypeDef>();
    type->property_count = 1;
    type->properties = heap_new<TypeProperty>();
    type->properties->name = class_property;
    // The property holds the bits of a float, so the number is copied bit by bit and not converted
    // to an integer.
    type->properties->value.words[0] = std::bit_cast<u32>(4.0f);
    // Only the objects with the class property are numbered, so "x" uses up no bit: a is bit 0, b
    // is bit 1 and c is bit 2. The mask 0b101 therefore takes a and c. If "x" counted, it would
    // take a and b.
    for (const char* name : {"a", "x", "b", "c"}) {
        const auto object = heap_new<TurningObject>();
        object->name = heap_new<char>(2);
        *object->name = *name;
        object->definition = *name == 'x' ? other_type : type;
        named_objects[(*named_object_count)++] = object;
    }
    *current_level = Level::day_0;
    saved_game->levels[0].used_up[0] = 0b101;
    progress_level_restore();
    EXPECT_EQ(taken(), "") << "the level was never left";
    // The bits are the same as before. Only this mark makes the restore look at them.
    saved_game->levels[0].is_stored = true;
    progress_level_restore();
    EXPECT_EQ(taken(), "ac");
    EXPECT_GT(player_progress->health, 0);
}

TEST_F(ProgressRestoreTest, TheSavedLevelGoesOnAtItsSavePoint) {
    // The return point is day_1 at save point 3. Entering day_1 uses it and clears the return
    // level. Entering day_2 clears it unused and begins at 0. A cutscene leaves the return level
    // alone, so that the level after it can still use it.
    const struct {
        Level level;
        s32 save_point;
        s16 return_level;
    } cases[] = {{Level::day_1, 3, 0}, {Level::day_2, 0, 0}, {Level::first_cutscene, 0, Level::day_1}};
    for (const auto& [level, save_point, return_level] : cases) {
        // The restore changes these fields, so each case has to set them again.
        player_progress->return_level = Level::day_1;
        player_progress->return_save_point = 3;
        player_progress->save_point = 0;
        *current_level = level;
        progress_level_restore();
        EXPECT_EQ(player_progress->save_point, save_point) << level;
        EXPECT_EQ(player_progress->return_level, return_level) << level;
        EXPECT_EQ(player_progress->level, level);
    }
}

TEST_F(ProgressRestoreTest, TheFirstTwoSpellsTakeTheFirstTwoButtons) {
    // Light starts on the third button, so the result shows that this button is emptied as well,
    // and not only that the first two are written.
    player_progress->spell_buttons[2] = Spell::light;
    progress_block_set_starting_spells();
    const auto& buttons = player_progress->spell_buttons;
    EXPECT_EQ(std::vector<u8>(buttons, buttons + 3), (std::vector<u8>{Spell::knock_back, Spell::light, Spell::none}));
}

}  // namespace
