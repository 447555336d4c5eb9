// Saved games as the save machine keeps them, each in its own file or all in one, and what it makes of the answers.
#include "title/progress/save_machine.h"

#include <sys/mount.h>

#include "support/disc_test.h"
#include "title/files/resource_cache.h"
#include "title/hud/inventory_counters.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_prompt_answer.h"
#include "title/progress/save_record.h"
#include "title/progress/save_slot_files.h"
#include "title/progress/single_save_file.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"

using namespace title;
namespace fs = std::filesystem;

namespace {

// Drives the save machine the way the game does: a request or a step sets it going, and the state
// it ends in is compared. The number of beans tells one saved game from another.
class SaveMachineTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        start_resource_cache();
        constexpr f32 fast = 1e6f;  // no test waits until a message has been read
        *title_clock = title_timer_create(fast);
        save_manager_create();
        *save_device = 0;
    }

    /// Runs the machine until it waits for the player.
    static SaveState settle() {
        // Updates the machine until an update leaves the state as it was. The exchange remembers
        // the state before each update, and the loop condition compares it with the one after it.
        for (SaveState before{}; std::exchange(before, *save_state) != *save_state;) {
            save_machine_update();
        }
        return *save_state;
    }

    static SaveState read_slots() {
        save_manager_request_save();
        return settle();
    }

    /// Takes a step on a slot, with a game in play that has so many beans.
    static SaveState take(void (*step)(), u32 slot, s16 beans = 0) {
        *selected_save_slot = slot;
        // The beans are set before the step, so a save writes them, while loading or beginning a
        // game replaces them.
        player_progress->bean_count = beans;
        step();
        return *save_state;
    }

    // Reads the slot's copy in memory, which is what the list shows, and not the game in play.
    static s16 beans_in(u32 slot) { return save_slot_image(slot)->progress.bean_count; }

    fs::path find(const std::string& name) const {
        for (const auto& entry : fs::recursive_directory_iterator(folder + "/saves")) {
            if (entry.path().filename() == name) {
                return entry.path();
            }
        }
        return "";
    }

    static void damage(const fs::path& file) {
        // Offset 1000 lies well behind the header, in the data. The stream is temporary, so the
        // byte is written and the file closed by the end of the statement.
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(1000).put('x');
    }
};

TEST_F(SaveMachineTest, BeginsWhenItIsAskedTo) {
    save_machine_update();
    EXPECT_EQ(*save_state, SaveState::start);
    save_manager_request_save();
    // An update with false must not begin anything, even though the request is there.
    save_machine_update(false);
    EXPECT_EQ(*save_state, SaveState::start);
    EXPECT_EQ(settle(), SaveState::slots_are_read);
    EXPECT_FALSE(*save_is_requested);
    EXPECT_GT(save_space_report->free, 0u);
}

TEST_F(SaveMachineTest, EachSlotHasAFile) {
    ASSERT_EQ(read_slots(), SaveState::slots_are_read);
    EXPECT_EQ(take(save_slot_save_game, 0, 10), SaveState::saved);
    // The 30 beans belong to the game before. Beginning a new one clears them, and slot 2 becomes
    // the current slot.
    EXPECT_EQ(take(save_slot_begin_game, 2, 30), SaveState::new_game_is_written);
    EXPECT_EQ(player_progress->bean_count, 0);
    EXPECT_EQ(*current_save_slot, 2);
    EXPECT_EQ(take(save_slot_save_game, 2, 31), SaveState::saved);

    // Reads the slots from their files again, so the values below come from the disk and not from
    // the steps before.
    ASSERT_EQ(read_slots(), SaveState::slots_are_read);
    // Stands for what the display still shows of the other game. Loading has to replace it, or the
    // counter would run from 7 to the loaded value.
    shown_counters[0] = 7;
    EXPECT_EQ(beans_in(0), 10);
    EXPECT_EQ(beans_in(1), 0);
    EXPECT_EQ(beans_in(2), 31);
    EXPECT_GT(save_slot_times[2].year, 2003);
    EXPECT_EQ(take(save_slot_load_game, 0), SaveState::loaded);
    EXPECT_EQ(player_progress->bean_count, 10);
    EXPECT_EQ(shown_counters[0], player_progress->counters[0]) << "the display counts on from another game";
    EXPECT_EQ(*current_save_slot, 0);

    EXPECT_EQ(take(save_slot_delete, 0), SaveState::deleted);
    EXPECT_EQ(take(save_slot_load_game, 0), SaveState::failed);
    EXPECT_EQ(*save_return_state, SaveState::deleted) << "there it was when it failed";
}

TEST_F(SaveMachineTest, GamesOfOtherLanguagesAreFound) {
    // Returns its own copy of the name, so that names built for different languages can be
    // compared.
    const auto name = [](u32 language) {
        *game_language = language;
        return std::string(save_manager_build_slot_name(0).get());
    };
    const std::string usual_name = name(0);
    // Each round saves under the name of one language and goes back to language 0. The slot must
    // still be found, and saving again must write to the file it has and make no second one. The
    // deletion leaves the slot empty for the next round.
    for (u32 language = 2; language < 8; ++language) {
        const std::string first_name = name(language);
        EXPECT_NE(first_name, usual_name);
        read_slots();
        ASSERT_EQ(take(save_slot_save_game, 0, 5), SaveState::saved);
        *game_language = 0;
        read_slots();
        EXPECT_EQ(beans_in(0), 5) << first_name;
        EXPECT_EQ(take(save_slot_save_game, 0, 6), SaveState::saved);
        EXPECT_TRUE(find(usual_name).empty()) << "it keeps its name";
        take(save_slot_delete, 0);
    }
}

TEST_F(SaveMachineTest, DamagedGamesAreAskedAboutOnce) {
    read_slots();
    take(save_slot_save_game, 1, 5);
    damage(find(plain_slot_names[1].get()));
    EXPECT_EQ(read_slots(), SaveState::slot_1_is_damaged);
    constexpr u32 keep = 1, remove = 5;
    // Keeping the damaged game ends the question for now. It comes up again when the player picks
    // that slot.
    save_prompt_answer(keep);
    EXPECT_EQ(settle(), SaveState::slots_are_read);
    save_manager_pick_slot(1);
    EXPECT_EQ(*save_state, SaveState::slot_1_is_damaged);
    // The question is on the screen again, so this pick is ignored and slot 1 stays selected.
    save_manager_pick_slot(0);
    EXPECT_EQ(*selected_save_slot, 1u) << "only the list lets him pick";
    *selected_save_slot = 0;
    // The selection was just moved to slot 0, but the question is about slot 1, and that is the
    // game that must go.
    save_prompt_answer(remove);
    EXPECT_EQ(settle(), SaveState::deleted);
    EXPECT_EQ(save_file_check(0, plain_slot_names[1]), save_is_missing);
}

/// A file system that holds a test's saved games. Only root can mount one.
class SmallDisk {
  public:
    explicit SmallDisk(const std::string& folder) : folder_(folder) {
        // If the mount fails, is_there is false and the test is skipped. 128 KB are enough for a
        // few small games and soon full.
        is_there = mount("none", folder_.c_str(), "tmpfs", 0, "size=128k") == 0;
    }
    ~SmallDisk() { umount2(folder_.c_str(), MNT_DETACH); }

    // With MS_REMOUNT only the flags of the mounted disk change, and its files stay.
    void make_read_only() const { mount("none", folder_.c_str(), nullptr, MS_REMOUNT | MS_RDONLY, nullptr); }
    // One megabyte does not fit. The stream writes until no space is left and gives no error that
    // would stop the test.
    void fill() const { std::ofstream(folder_ + "/rest") << std::string(1 << 20, 'x'); }
    void free() const { fs::remove(folder_ + "/rest"); }

    bool is_there;

  private:
    std::string folder_;
};

TEST_F(SaveMachineTest, TheOldGameStaysOnBadDisks) {
    fs::create_directories(folder + "/saves");
    // Mounted before the first game is saved, so that the files land on it. It is unmounted when
    // the test's body ends, before the fixture is torn down.
    const SmallDisk disk(folder + "/saves");
    if (!disk.is_there) {
        GTEST_SKIP() << "only root can mount a small disk";
    }
    read_slots();
    ASSERT_EQ(take(save_slot_save_game, 0, 5), SaveState::saved);

    // Saving 6 beans over 5 must fail with the given state and change neither the list nor the
    // file. A new game in another slot fails the same way. Then the slots are read again, which
    // shows that the old game on the disk can still be loaded.
    const auto expect_old_game = [&](SaveState state) {
        EXPECT_EQ(take(save_slot_save_game, 0, 6), state);
        EXPECT_EQ(beans_in(0), 5) << "the list tells what the disk has";
        EXPECT_EQ(take(save_slot_begin_game, 1), state);
        EXPECT_EQ(read_slots(), SaveState::slots_are_read);
        EXPECT_EQ(beans_in(0), 5);
        EXPECT_EQ(take(save_slot_load_game, 0), SaveState::loaded);
    };
    disk.fill();
    expect_old_game(SaveState::device_is_full);
    // The space is freed first, because nothing can be removed from a disk that is read-only, and
    // the next failure must not come from a full one.
    disk.free();
    disk.make_read_only();
    expect_old_game(SaveState::failed);
}

TEST_F(SaveMachineTest, AGameThatCannotBeReadIsToldOnceAndKept) {
    read_slots();
    take(save_slot_save_game, 0, 5);
    take(save_slot_save_game, 1, 6);
    const fs::path file = find(plain_slot_names[0].get()), kept = folder + "/kept";
    // A folder takes the name of the file. The game is then neither missing nor damaged, but
    // reading it fails.
    fs::rename(file, kept);
    fs::create_directory(file);  // as good as a file that the disk refuses
    EXPECT_EQ(read_slots(), SaveState::failed);
    EXPECT_EQ(beans_in(1), 6) << "the others are there";
    constexpr u32 go_on = 3;
    save_prompt_answer(go_on);
    EXPECT_EQ(settle(), SaveState::slots_are_read);

    fs::remove(file);
    fs::rename(kept, file);
    // The file is back, but the machine has not read it since. A new game would overwrite it, so
    // the slot is refused until the slots are read again.
    EXPECT_EQ(take(save_slot_begin_game, 0), SaveState::failed) << "the slot only looks empty";
    read_slots();
    EXPECT_EQ(beans_in(0), 5);
}

TEST_F(SaveMachineTest, ASaveWithoutDataIsFilled) {
    read_slots();
    take(save_slot_save_game, 0, 5);
    // Only the data file goes and the rest of the save stays. The machine asks no question about
    // it, and the slot can be saved to like an empty one.
    fs::remove(find(plain_slot_names[0].get()));
    EXPECT_EQ(read_slots(), SaveState::slots_are_read);
    EXPECT_EQ(take(save_slot_save_game, 0, 6), SaveState::saved);
}

TEST_F(SaveMachineTest, OneFileCanHoldAllSlots) {
    const auto load_all = [] { return take(single_save_file_load, 0); };
    EXPECT_EQ(load_all(), SaveState::single_file_is_missing);
    // Fills the three slots with ones, so the empty time text after loading shows that nothing of
    // this is left in the new file's slots.
    std::memset((*save_slots).get(), 1, 3 * sizeof(SaveRecord));
    EXPECT_EQ(take(single_save_file_create, 0), SaveState::single_file_is_made);
    EXPECT_EQ(load_all(), SaveState::slots_are_read);
    EXPECT_EQ(save_slot_image(2)->time_text[0], '\0');

    EXPECT_EQ(take(single_save_file_save_game, 0, 10), SaveState::saved);
    EXPECT_EQ(take(single_save_file_begin_game, 1, 20), SaveState::new_game_is_written);
    EXPECT_EQ(player_progress->bean_count, 0);
    EXPECT_EQ(take(single_save_file_save_game, 2, 30), SaveState::saved);
    // Slot 1 is not the one in play, so the current slot stays 2. Further down, slot 0 is cleared
    // right after it was loaded, and the current slot becomes -1.
    EXPECT_EQ(take(single_save_file_clear_slot, 1), SaveState::cleared);
    EXPECT_EQ(*current_save_slot, 2);
    EXPECT_EQ(take(single_save_file_load_game, 0), SaveState::loaded);
    EXPECT_EQ(player_progress->bean_count, 10);
    EXPECT_EQ(beans_in(2), 30);
    EXPECT_EQ(take(single_save_file_clear_slot, 0), SaveState::cleared);
    EXPECT_EQ(*current_save_slot, -1) << "the game in play has no slot any more";

    // All slots share the file, so one wrong byte costs all of them, and slot 2 is empty as well.
    damage(find(single_save_name.get()));
    EXPECT_EQ(load_all(), SaveState::single_file_is_damaged);
    EXPECT_EQ(beans_in(2), 0);
    EXPECT_EQ(take(single_save_file_delete, 0), SaveState::deleted);
    EXPECT_EQ(load_all(), SaveState::single_file_is_missing);
}

TEST_F(SaveMachineTest, AnotherDeviceIsLeftAlone) {
    read_slots();
    *scanned_device_signature = 1;
    const struct {
        void (*step)();
        SaveState leads_back_to;
    } steps[] = {{save_slot_load_game, SaveState::loading},
                 {save_slot_begin_game, SaveState::beginning_game},
                 {save_slot_delete, SaveState::deleting},
                 {single_save_file_clear_slot, SaveState::clearing}};
    // The signature no longer fits the device, so each step stops before its work. It leaves its
    // own state as the one to return to, which lets the machine go on with the same step later.
    for (const auto& [step, leads_back_to] : steps) {
        EXPECT_EQ(take(step, 0), SaveState::device_has_changed);
        EXPECT_EQ(*save_return_state, leads_back_to);
    }
}

TEST_F(SaveMachineTest, AnswersLeadOn) {
    constexpr Ptr<u32> entries{0x2B2DC};
    constexpr Ptr<u8> cases{0x2B334};
    constexpr u32 question = 3;
    constexpr SaveState return_state = SaveState::clearing, origin = SaveState::slots_are_shown;
    // Each row is a place, an answer and the state that must follow. Where the next state is the
    // question itself, the answer is not one of those offered there, and the question stays. The
    // last place is unknown and accepts nothing.
    const struct {
        u32 place, answer, next;
    } answers[] = {{0x2AFB1, 7, SaveState::creating_single_file},
                   {0x2AFB1, 0, question},
                   {0x2AFFD, 6, origin},
                   {0x2B0A8, 3, return_state},
                   {0x2B151, 0, return_state},
                   {0x2B1CC, 9, SaveState::beginning_game_in_slot},
                   {0x2B0DE, 4, SaveState::loading_is_certain},
                   {0x2B0DE, 6, question},
                   {0x2AFD2, 1, SaveState::slots_are_shown},
                   {0x2AFD2, 0, question},
                   {0x12345, 0, question}};
    *cases = 0;
    // The place goes into the first entry, which the zero in cases selects. The states are set
    // anew in each round, since an answer can change them.
    for (const auto& [place, answer, next] : answers) {
        *entries = place;
        *save_state = static_cast<SaveState>(question);
        *save_return_state = return_state;
        *question_origin = origin;
        save_prompt_answer(answer);
        EXPECT_EQ(u32{*save_state}, next) << std::hex << place << " " << answer;
    }
    *entries = 0x2B151;
    *save_state = static_cast<SaveState>(question);
    *save_return_state = SaveState::checking_device;
    // The same place as in the table leads to the return state, but a check of the device is not
    // taken up again: both states become starting_over.
    save_prompt_answer(0);
    EXPECT_EQ(*save_return_state, SaveState::starting_over);
    EXPECT_EQ(*save_state, SaveState::starting_over);

    *save_state = SaveState::late_notice;
    // The late notice does not follow the entry, which still holds the place where answer 0 led
    // on. Here 0 is ignored and 3 goes to the slots.
    save_prompt_answer(0);
    EXPECT_EQ(*save_state, SaveState::late_notice);
    save_prompt_answer(3);
    EXPECT_EQ(*save_state, SaveState::slots_are_shown);
}

TEST_F(SaveMachineTest, AMessageIsShownNoLongerAfterDaysInOneLevel) {
    constexpr u32 coarse = 25;  // units of the clock in a second by then
    *stopwatch_rate = coarse;
    *title_clock = title_timer_create(coarse);
    // One unit of this clock is 0.04 seconds. An operation that ends at once must still leave the
    // clock below ten seconds.
    save_machine_begin_operation();
    save_machine_end_operation(save_succeeded);
    EXPECT_LT(title_clock_seconds(), 10);
}

TEST_F(SaveMachineTest, TheLocaleIsReadOnce) {
    write("locale.txt", "3");
    save_manager_load_locale();
    EXPECT_EQ(*console_language, 3u);
    EXPECT_TRUE(*buttons_are_swapped);
    // The file has changed, so a second reading would show. The language stays 3.
    write("locale.txt", "1");
    save_manager_load_locale();
    EXPECT_EQ(*console_language, 3u);
}

}  // namespace
