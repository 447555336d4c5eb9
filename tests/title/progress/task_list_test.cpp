// The list of tasks.
#include "title/progress/task_list.h"
#include "title/hud/task_panel_overlay.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/system/player_progress.h"

#include "support/heap_test.h"

using namespace title;

namespace {

// The tests put tasks on the list and then read two things: how many are listed now, and the
// lasting state of each task in the progress block.
class TaskListTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        start_resource_cache();
        // This comes before the load, and the tests then start from an empty list.
        std::ranges::fill(progress.active_tasks, u8{255});
        task_list_load();
    }
    void TearDown() override {
        task_list_release();
        HeapTest::TearDown();
    }
    ProgressBlock& progress = *player_progress;
};

TEST_F(TaskListTest, TasksMoveOnlyForward) {
    // The second 2 is a duplicate, and 64 and 65535 are not taken, so five calls list two tasks.
    for (const u16 task : {2, 4, 2, 64, 65535}) {
        task_list_add(task);
    }
    EXPECT_EQ(task_list_count(), 2u);
    EXPECT_GT(*task_panel_time, 0);
    EXPECT_TRUE(*opens_on_task_page);
    task_list_complete(2);
    task_list_complete(3);
    EXPECT_EQ(task_list_count(), 2u) << "it stays on the list";
    task_list_retire();
    EXPECT_EQ(task_list_count(), 0u);
    for (const auto& [task, state] :
         {std::pair{2, TaskState::retired}, {3, TaskState::never_added}, {4, TaskState::open}}) {
        EXPECT_EQ(progress.task_states[task], state) << task;
    }
    // Task 4 has been open before, so its state keeps it from being listed again.
    task_list_add(4);
    EXPECT_EQ(task_list_count(), 0u) << "once in a game";
}

TEST_F(TaskListTest, OnlyTenAreListed) {
    for (u16 task = 1; task <= 11; ++task) {
        task_list_add(task);
    }
    EXPECT_EQ(task_list_count(), 10u);
    // The eleventh finds the list full, yet its state still changes.
    EXPECT_EQ(progress.task_states[11], TaskState::open);
}

}  // namespace
