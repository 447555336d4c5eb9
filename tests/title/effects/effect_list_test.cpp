// The list of live effects, the classes they belong to, and the phases in which they run.
#include "title/effects/effect_list.h"

#include "support/effect_test.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/glows/growing_glow.h"
#include "title/effects/scenery/falling_snow.h"
#include "title/effects/scenery/particle_fountain.h"
#include "title/effects/spells/coloured_light_spell_glow.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/effects/sprites/tumbling_boxes.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Replaces two update functions by ones that write down which effect was updated. Comparing that
// record with a list of effects checks the order and the number of updates at once.
class EffectListTest : public EffectTest {
  protected:
    using Update = Original<void(Ptr<EffectObject>)>;
    // An effect holds one of these as its update, and stand_in puts the lambdas of SetUp behind
    // them.
    static constexpr Update note{0x1ED800}, note_and_end{0x1ED810};

    void SetUp() override {
        EffectTest::SetUp();
        stand_in(note, [this](Ptr<EffectObject> effect) { updated.push_back(effect); });
        stand_in(note_and_end, [this](Ptr<EffectObject> effect) {
            updated.push_back(effect);
            // The effect goes while effect_list_update is still walking through the list, which is
            // the case that the first test is about.
            effect_object_destroy(effect);
        });
    }

    // By default the effect only records its updates and lives on; with note_and_end it lasts for
    // a single update.
    static Ptr<EffectObject> make(const Update& update = note, u32 node_type = 0) {
        const Ptr<EffectObject> effect = effect_object_create(GuestText("effect"), node_type, sizeof(EffectObject));
        effect->update = update;
        return effect;
    }

    std::vector<Ptr<EffectObject>> updated;
};

TEST_F(EffectListTest, EveryEffectActsOnceAndOneThatEndsItselfDelaysTheNext) {
    const auto first = make(), ending = make(note_and_end), delayed = make(), last = make();
    effect_list_update();
    // The outcome is that of a list that closes its gaps: when the second effect goes, the third
    // moves into its place, and the walk continues behind it with the last. The delayed effect
    // gets its turn in the next update, and the order stays as it was.
    EXPECT_EQ(updated, (std::vector{first, ending, last}));
    updated.clear();
    effect_list_update();
    EXPECT_EQ(updated, (std::vector{first, delayed, last}));
}

TEST_F(EffectListTest, AClockThatIsPutBackTakesNoSteps) {
    *frame_clock_seconds = 2;
    // Steps are sixtieths of a second, so 0.1 gives 6. A frame without length still counts as one
    // step, and only a negative time gives none.
    for (const auto& [frame_time, steps] : {std::pair{0.1f, 6u}, {0.0f, 1u}, {-0.1f, 0u}}) {
        *effect_frame_time = frame_time;
        EXPECT_EQ(effect_whole_frame_steps(), steps);
    }
}

TEST_F(EffectListTest, AFullListLeavesNewEffectsOut) {
    for (int i = 0; i < 512; ++i) {
        make();
    }
    const auto surplus = make();
    // The surplus effect exists but never got a place in the list. Removing it must neither lower
    // the count nor push out one of the 512 that did.
    effect_list_remove(surplus);
    EXPECT_EQ(*effect_count, 512);
    effect_list_update();
    EXPECT_EQ(updated.size(), 512);
}

TEST_F(EffectListTest, TheFrameTimeIsTheSameForAllWhoAskInAFrame) {
    *frame_count = 1;
    *frame_clock_seconds = 1;
    effect_list_update();
    // The first update has no earlier frame to measure from, so the time is 0 although the clock
    // already stands at 1.
    EXPECT_EQ(*effect_frame_time, 0);
    ++*frame_count;
    *frame_clock_seconds = 1.125f;
    // The lights ask first in the new frame and get 1.125 - 1 = 0.125. The effects ask later in
    // the same frame and must get the same value; measured afresh from the lights' call, it would
    // be 0. An eighth is exact in binary, so the values can be compared for equality.
    effect_list_update_lights();
    EXPECT_EQ(*effect_frame_time, 0.125f);
    effect_list_update();
    EXPECT_EQ(*effect_frame_time, 0.125f);
}

TEST_F(EffectListTest, FountainsStartHidden) {
    // The assignment in the argument gives the fountains type 77 before the effect is created, so
    // creation itself sees a fountain and hides it. The neighbouring type 78 stays visible.
    EXPECT_TRUE(make(note, *particle_fountain_node_type = 77)->is(SceneFrame::hidden));
    EXPECT_FALSE(make(note, 78)->is(SceneFrame::hidden));
}

TEST_F(EffectListTest, QueuedEffectsAreDrawnUnlessTheyAreDestroyedFirst) {
    const auto kept = create<TumblingBoxes>("tumbling boxes"), destroyed = create<TumblingBoxes>("tumbling boxes");
    // The effect that will be removed is queued first, so the queue has to get past its entry to
    // reach the one that is kept.
    for (const auto effect : {destroyed, kept}) {
        effect_object_command(effect, EffectCommand::start, 1);
        effect_draw_queue_add(effect, identity);
    }
    effect_list_remove(destroyed);
    effect_draw_queue_draw();
    // Drawing clears wants_anchor, so the flag tells which of the two was drawn.
    EXPECT_FALSE(kept->wants_anchor);
    EXPECT_TRUE(destroyed->wants_anchor);
}

TEST_F(EffectListTest, ClassesAreThereWhileTheyHaveUsers) {
    EXPECT_TRUE(node_types[*tumbling_boxes_node_type].is_used);
    EXPECT_EQ(*light_spell_glow_users, 2);  // the coloured light spell glow is a user of it
    // The classes are already registered here. After one more registration, the first removal must
    // leave them in use, and only the second may end them.
    const u32 family_users = *commanded_effect_users;
    commanded_effects_register();
    EXPECT_EQ(*commanded_effect_users, family_users + 1);
    commanded_effects_unregister();
    EXPECT_TRUE(node_types[*tumbling_boxes_node_type].is_used);
    commanded_effects_unregister();
    EXPECT_FALSE(node_types[*tumbling_boxes_node_type].is_used);
    EXPECT_EQ(*light_spell_glow_users, 0);
    EXPECT_EQ(*growing_glow_users, 2);  // is never unregistered
    // The count began at 2: one registration and two removals leave 1. The boxes' class is gone
    // all the same.
    EXPECT_EQ(*commanded_effect_users, 1);

    // The scenery classes are counted apart from the commanded ones, so a single pair of calls is
    // enough to bring them and take them away.
    scenery_effects_register();
    EXPECT_TRUE(node_types[*falling_snow_node_type].is_used);
    scenery_effects_unregister();
    EXPECT_FALSE(node_types[*falling_snow_node_type].is_used);
}

TEST_F(EffectListTest, LevelsLeaveEffectsOut) {
    const GuestText any("any"), first_day("hidden 1"), of_duel("duel 2"), not_in_duel("no duel 19");
    // Looked up before is_created replaces the list of names, after which the boxes could no
    // longer be found under their own name.
    const auto create_boxes = effect_name_list_find(GuestText("tumbling boxes"))->create;
    // Makes a list of one class with the given name and tries to create from it on the given
    // level. The create function is the same each time, so only the level and the two names decide
    // the result.
    const auto is_created = [&](Level level, Ptr<char> class_name, Ptr<char> name) {
        const GuestLocal<EffectNameEntry> entry;
        entry->name = class_name;
        entry->create = create_boxes;
        *first_effect_name = entry;
        *current_level = level;
        return static_cast<bool>(effect_create_by_name(class_name, name));
    };
    EXPECT_TRUE(is_created(Level::day_1, any, any));
    EXPECT_FALSE(is_created(Level::day_1, first_day, any));
    EXPECT_TRUE(is_created(Level::day_0, first_day, any));
    // The effect's own name counts as well as the name of its class, and it is compared by its
    // beginning: the words that follow do not save it. The light lesson lets the same beginning
    // through.
    EXPECT_FALSE(is_created(Level::day_1, any, GuestText("EFFECT HIDDEN BY PREFIX and more")));
    EXPECT_TRUE(is_created(Level::light_lesson, any, GuestText("EFFECT HIDDEN BY PREFIX")));
    // Names of the duel are left out elsewhere, and the other kind is left out in the duel.
    EXPECT_FALSE(is_created(Level::day_1, of_duel, any));
    EXPECT_TRUE(is_created(Level::beam_duel, of_duel, any));
    EXPECT_FALSE(is_created(Level::beam_duel, any, not_in_duel));
}

TEST_F(EffectListTest, PhasesEndAsTheirUpdateSays) {
    const struct {
        void (*update)(Ptr<PhasedEffect>);
        // The two states are those after the start and after the stop, each followed by one
        // update.
        EffectState running, stopping;  // after a phase that has lasted too long
        f32 progress, stopped_progress;
    } cases[] = {
        {phased_effect_update_run, EffectState::idle, EffectState::stopping, 1, 0},
        {phased_effect_update_run_past_end, EffectState::idle, EffectState::stopping, 1.5f, 0},
        {phased_effect_update_run_and_stop, EffectState::stopping, EffectState::idle, 0, 1},
        {phased_effect_update_fade, EffectState::running, EffectState::idle, 1, 1},
        {phased_effect_update_fade_and_rewind, EffectState::running, EffectState::idle, 1, 0},
    };
    const GuestLocal<PhasedEffect> effect;
    *effect_frame_time = 0.5f;
    for (const auto& expected : cases) {
        // The 3 is a speed per second: with frames of half a second, one update moves the progress
        // by 0.5 * 3 = 1.5, which is more than a whole phase. Only the update that runs past the
        // end keeps the 1.5; the others limit it to 1 or begin again at 0.
        phased_effect_command_start_stop(effect, EffectCommand::start, 3);
        expected.update(effect);
        EXPECT_EQ(effect->state, expected.running);
        EXPECT_EQ(effect->progress, expected.progress);
        phased_effect_command_start_stop(effect, EffectCommand::stop, 3);
        expected.update(effect);
        EXPECT_EQ(effect->state, expected.stopping);
        EXPECT_EQ(effect->progress, expected.stopped_progress);
    }
}

}  // namespace
