// What the hero collects and is given in a multiworld.
#include "ap/game_side.h"

#include "ap/delivery.h"
#include "ap/milestones.h"
#include "ap/object_watch.h"
#include "extras/level_start.h"
#include "support/multiworld_test.h"
#include "title/effects/screen/screen_fade.h"
#include "title/game/top_level_state.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/knock_down.h"
#include "title/levels/level_state.h"
#include "title/menus/frontend_state.h"
#include "title/objects/ground_shades.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/pickup_object.h"
#include "title/progress/item_award.h"
#include "title/progress/save_record.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/event_types.h"

using namespace title;
using namespace ap;
using namespace std::chrono_literals;

namespace {

// Puts the hero at the origin of day_2, with the clock well past the level's beginning. Keys of
// this level's objects begin with "object:11:".
class ApObjectTest : public MultiworldTest {
  protected:
    void SetUp() override {
        MultiworldTest::SetUp();
        enter(Level::day_2);
        *game_clock = 60;
        *item_taken_event = 7;
    }

    // Gives the create functions the little that they need to build an object from: an object with
    // an empty definition.
    static Ptr<NamedObject> source() {
        const auto source = heap_new<NamedObject>();
        source->definition = heap_new<ObjectTypeDef>();
        return source;
    }

    // Adds a closed object at this distance from the hero, and makes its key known as a check.
    // Both of the frame's matrices get the same position.
    Ptr<ActorRecord> add(const char* name, f32 distance) {
        const Ptr<ActorRecord> object = add_to_level(make_actor(name), make_text(name));
        give_properties(object, {{opened_property, 0}});
        object->frame->worlds[0].translation() = object->frame->worlds[1].translation() = {0, 0, distance};
        checks.insert("object:11:" + std::string(name));
        return object;
    }

    // Lets the clock run on and then looks once. What has happened is found by comparing two
    // looks, so a test must look before and after a change.
    static void look(f32 time_since_last = 2) {
        *game_clock += time_since_last;
        watch_objects({0, 0, 0});
    }
};

// A vanished object counts below a distance of 300: 299.9 does, 300 does not. An opened chest
// counts from anywhere. The lid is near and has a key but is still left out, and an object without
// a known check is ignored.
TEST_F(ApObjectTest, CountWhenTheyVanishBesideTheHero) {
    const Ptr<ActorRecord> bean = add("bean", 299.9f), chest = add("chest", 1000);
    const Ptr<ActorRecord> far = add("far", 300), part = add("chest.lid", 10), unknown = add("unknown", 10);
    checks.erase("object:11:unknown");
    // Shows the objects while they are still there; without it there would be nothing to miss
    // afterwards.
    look();
    for (const Ptr<ActorRecord> object : {bean, far, part, unknown}) {
        named_object_switch_off(object);
    }
    *named_object_get_property(chest, opened_property).as<f32>() = 1;
    look();
    EXPECT_EQ(take_reports(), (Keys{"object:11:bean", "object:11:chest"})) << "spells open from far away";
    look();
    // What has been reported once is not reported by later looks.
    EXPECT_EQ(take_reports(), Keys{});

    const auto pot = pickup_object_create(source());
    add_to_level(pot.as<ActorRecord>(), make_text("pot"));
    pot->frame = make_frame("pot");
    pot->frame->worlds[0].translation() = {0, 0, 1000};
    checks = {"object:11:pot"};
    look();
    // Collecting a pickup object counts at a distance of 1000, where merely vanishing would not.
    pickup_object_collect(pot, 1);
    look();
    EXPECT_EQ(take_reports(), Keys{"object:11:pot"}) << "spells reach far";
}

TEST_F(ApObjectTest, CountWhenTheHeroCollectsThem) {
    *ground_shade_node_type = 1;  // items have none here
    const auto bean = turning_object_create(source()).as<TurningObject>();
    add_to_level(bean.as<ActorRecord>(), make_text("bean"));
    scene_frame_attach(room->frame, bean->frame, 0);
    checks = {"object:11:bean"};
    // Looks on both sides of the object's own update, so that whatever the update does to the bean
    // falls between two looks.
    const auto play = [&] {
        look();
        turning_object_update(bean);
        scene_frame_world(bean->frame);  // as the picture shows it
        look();
    };
    play();
    bean->mode = TurningObject::thrown_out;
    play();
    // The bean goes back to waiting without having been collected, so its state alone must not
    // count as a find.
    EXPECT_EQ(bean->state, TurningObject::waiting);
    EXPECT_EQ(take_reports(), Keys{}) << "his bag is full";

    // With room in the bag the same bean can be collected. It ends in the same state as before,
    // but now it is reported.
    player_progress->bean_capacity = 50;
    turning_object_reveal(bean);
    bean->state = TurningObject::lying;
    play();
    play();
    play();
    EXPECT_EQ(bean->state, TurningObject::waiting);
    EXPECT_EQ(take_reports(), Keys{"object:11:bean"});
}

TEST_F(ApObjectTest, DoNotCountWhenTheirLevelEndsOrBegins) {
    const Ptr<ActorRecord> bean = add("bean", 10), taken = add("taken", 10);
    enter(Level::day_2);
    *game_state = GameState::cutscene;
    // These 30 pass in a cutscene and don't count as time played. The object that goes right after
    // it is therefore still taken for one that the scripts put away.
    look(30);
    *game_state = GameState::playing;
    named_object_switch_off(taken);
    look(0.5f);
    look();
    EXPECT_EQ(take_reports(), Keys{}) << "the level's first scripts have put it away behind their cutscene";

    const u32 count = *named_object_count;
    release_objects();
    // This look finds no objects. Putting the count back makes the old entries appear as new ones,
    // and the bean goes before any look has seen it among them.
    look();
    *named_object_count = count;
    named_object_switch_off(bean);
    look();
    EXPECT_EQ(take_reports(), Keys{}) << "others have come in their place";
    // Once a look has seen the bean in place, its vanishing counts again.
    named_object_switch_on(bean);
    look();
    named_object_switch_off(bean);
    look();
    EXPECT_EQ(take_reports(), Keys{"object:11:bean"});
}

class ApDeliveryTest : public MultiworldTest {
  protected:
    void SetUp() override {
        MultiworldTest::SetUp();
        enter(Level::day_2);
        *game_clock = 60;
    }
};

// The rows build on each other, so their order matters: 44 beans become 49, the sweet fills the
// bag to its 50, and the bag then makes room for 150. Numbers of cards count from 1, so card 50 is
// at index 49.
TEST_F(ApDeliveryTest, GivesEachKindAndTakesNothing) {
    ProgressBlock& progress = *player_progress;
    const struct {
        ReceivedItem item;
        // Read only after the delivery. A lambda without captures turns into a plain function
        // pointer, so the rows can hold one each.
        s32 (*value)();
        s32 expected;
    } cases[] = {
        {{"beans", 0}, [] { return s32{player_progress->bean_count}; }, 49},
        {{"sweet", 0}, [] { return s32{player_progress->bean_count}; }, 50},
        {{"bag", 0}, [] { return s32{player_progress->bean_capacity}; }, 150},
        {{"frog", 0}, [] { return static_cast<s32>(*hero_health_target); }, 200},
        {{"frog", 0}, [] { return static_cast<s32>(player_progress->health); }, 200},
        {{"health", 0}, [] { return s32{player_progress->maximum_health > 200}; }, 1},
        {{"card", 50}, [] { return s32{player_progress->card_counts[49]}; }, 1},
        {{"quest", 20}, [] { return s32{item_is_owned(Item{20})}; }, 1},
        {{"spell", 5}, [] { return s32{player_progress->spell_buttons[1]}; }, 5},
        {{"spell", 5}, [] { return s32{player_progress->spell_buttons[2]}; }, 0},
        {{"dungeon", 0}, [] { return 0; }, 0},
    };
    progress.bean_count = 44;
    progress.bean_capacity = 50;
    progress.health = 10;
    progress.maximum_health = 200;
    // The first button is taken, so spell 5 goes to the second. Its second delivery must not put
    // it on the third as well.
    progress.spell_buttons[0] = 1;
    for (const auto& [item, value, expected] : cases) {
        received = {item};
        deliver_items();
        // An item leaves the queue even where nothing can be seen to change, as with the dungeon.
        EXPECT_TRUE(received.empty());
        EXPECT_EQ(value(), expected) << item.kind;
    }

    // Both values are beyond what the rows above reach. Gifts must leave them alone and not cut
    // them down to a limit.
    progress.bean_count = progress.bean_capacity = 200;  // by a cheat
    received = {{"beans", 0}, {"bag", 0}, {"sweet", 0}, {"frog", 0}, {"frog", 0}};
    deliver_items();
    // One call gives four of the five items and leaves the last to the next call.
    EXPECT_EQ(received.size(), 1u) << "the next frame goes on";
    EXPECT_EQ(progress.bean_count, 200);
    EXPECT_EQ(progress.bean_capacity, 200);
}

// Each obstacle is put right before the next one is set up, so each is shown to hold back the item
// alone. The item stays in the queue meanwhile.
TEST_F(ApDeliveryTest, ItemsWaitUntilTheHeroStandsInALevel) {
    received = {{"frog", 0}};
    controller->state = HeroState::collapsing;
    deliver_items();
    EXPECT_EQ(received.size(), 1u);
    controller->state = HeroState::start_on_foot;
    *knock_down_state = KnockDownState::darkening;
    deliver_items();
    EXPECT_EQ(received.size(), 1u);
    *knock_down_state = KnockDownState::none;
    screen_fade_start_to_black(1);
    deliver_items();
    EXPECT_EQ(received.size(), 1u)
        << "a notice would hold up the cutscene or level that comes, and nobody would see it";
    // The picture is back, so only the new level's beginning still holds the item up, until the
    // clock has moved on by 1.
    screen_fade_start_to_picture(1);
    enter(Level::night_2);
    deliver_items();
    EXPECT_EQ(received.size(), 1u) << "it may begin with a cutscene";
    *game_clock += 1;
    deliver_items();
    EXPECT_TRUE(received.empty());
}

TEST_F(ApDeliveryTest, QuestItemsWaitForAPlace) {
    auto& held = player_progress->held_items;
    // Fills every place, so that the quest item finds none.
    std::ranges::fill(held, u16{Item::throwable});
    received = {{"quest", 21}, {"card", 1}};
    deliver_items();
    deliver_items();
    EXPECT_EQ(player_progress->card_counts[0], 1) << "others do not wait";
    EXPECT_FALSE(item_is_owned(Item::first_vessel));
    // The quest item has moved from the queue to the saved game, which is why it neither blocks
    // the card behind it nor gets lost when the game is saved.
    EXPECT_NE(saved_game->waiting_quest_items, 0);

    held[8] = 0;
    // The queue is empty now; the item comes from the saved game as soon as one place is free, and
    // its mark is cleared.
    deliver_items();
    EXPECT_EQ(held[8], u16{Item::first_vessel});
    EXPECT_EQ(saved_game->waiting_quest_items, 0);
}

using ApMilestoneTest = MultiworldTest;

// Beans count as they are gained. The first count, 25, is only the starting point; 30 and 37 add
// 12 in all and pass 10. Spending down to 2 takes nothing away, and the next 18 make 30, which
// passes two milestones at once.
TEST_F(ApMilestoneTest, CountCardsAndBeansThatAreFound) {
    Milestones milestones;
    s16& beans = player_progress->bean_count;
    const auto look_after = [&](s16 count, bool level_has_begun = false) {
        beans = count;
        milestones.update(level_has_begun);
        return take_reports();
    };
    EXPECT_EQ(look_after(25), Keys{});
    EXPECT_EQ(look_after(30), Keys{});
    EXPECT_EQ(look_after(37), Keys{"beans:10"});
    EXPECT_EQ(look_after(2), Keys{});
    EXPECT_EQ(look_after(20), (Keys{"beans:20", "beans:30"}));
    // At a level's beginning the new count is only remembered, so this gain of 30 reports nothing.
    EXPECT_EQ(look_after(50, true), Keys{}) << "a loaded game has more";

    cards_goal = 2;
    // Three copies of one card count as one card. The goal of 2 needs a second, different one.
    player_progress->card_counts[100] = 3;
    EXPECT_EQ(look_after(50), Keys{"cards:1"});
    EXPECT_EQ(goal_count, 0);
    player_progress->card_counts[0] = 1;
    EXPECT_EQ(look_after(50), Keys{"cards:2"});
    EXPECT_EQ(goal_count, 1);
}

TEST_F(ApMilestoneTest, BeansGoOnWhereTheLastEveningEnded) {
    // The sum goes on from 20, the last milestone before the gap, and not from 40. Ten more beans
    // then make "beans:30", which would otherwise be left out.
    made_checks = {"beans:10", "beans:20", "beans:40"};
    player_progress->card_counts[0] = 1;
    Milestones milestones;
    milestones.update(false);  // the server has answered while the level went on
    player_progress->bean_count += 10;
    milestones.update(false);
    EXPECT_EQ(take_reports(), (Keys{"cards:1", "beans:30"}));

    made_checks.clear();  // another room of the server, with a new game
    // A level's beginning takes the made checks anew. With none left the card is reported again
    // and the beans start from nothing.
    milestones.update(true);
    player_progress->bean_count += 10;
    milestones.update(false);
    EXPECT_EQ(take_reports(), (Keys{"cards:1", "beans:10"}));
}

using ApSpellTest = MultiworldTest;

// A spell counts when it is released, not while it charges. Unlocking is told by the hero's state,
// although the cast phase is idle and the controller still names fire.
TEST_F(ApSpellTest, CountWhenTheyAreCast) {
    controller->spell = Spell::fire;
    controller->cast_phase = CastPhase::charging;
    report_cast(*controller);
    controller->cast_phase = CastPhase::releasing;
    report_cast(*controller);
    controller->cast_phase = CastPhase::idle;
    controller->state = HeroState::unlocking;
    report_cast(*controller);
    EXPECT_EQ(take_reports(), (Keys{"spell:10:first_cast", "spell:12:first_cast"}));
}

using ApFrameTest = MultiworldTest;

TEST_F(ApFrameTest, EndsWithWhatWasFoundOnTheDisk) {
    // It is static so that the lambda needs no capture and fits the function pointer. The line
    // below resets it, since a test may run more than once in a process.
    static s32 saves;
    saves = 0;
    const auto usual = std::exchange(end_frame, [] { ++saves; });
    *current_level = *requested_level = Level{0};
    top_level_state_step();  // without a hero
    // Put back before anything is checked, because later tests share this pointer.
    end_frame = usual;
    EXPECT_EQ(saves, 1);
}

TEST_F(ApFrameTest, CountsWhatEndsTheLevel) {
    const Ptr<ActorRecord> prize = add_to_level(make_actor("prize"), make_text("prize"));
    checks = {"object:11:prize"};
    enter(Level::day_2);
    *game_clock = 60;
    *requested_level = *current_level;
    *game_state = GameState::playing;
    int frames = 0;
    // Takes the place of a level's frame. In the third one the prize goes and the level ends
    // together, so the find must be seen before the level is left.
    stand_in(level_state_frame, [&] {
        *game_clock += 1;
        if (++frames == 3) {
            named_object_switch_off(prize);
            *game_state = GameState::level_change;
        }
    });
    for (int i = 0; i < 4; ++i) {
        top_level_state_step();
    }
    EXPECT_EQ(frames, 4);
    EXPECT_EQ(take_reports(), Keys{"object:11:prize"});
}

using ApTutorialTest = MultiworldTest;

// With the option on and the client active, day_0 is skipped at once; otherwise it is skipped from
// 8000 ms on, but not at 7999. A resumed game, another level or the option being off rules it out.
TEST_F(ApTutorialTest, IsSkippedAsThePlayerHasChosen) {
    const struct {
        u32 level;
        bool active, option, resumed;
        std::chrono::milliseconds wait;
        bool is_skipped;
    } cases[] = {
        {.level = Level::day_0, .active = true, .option = true, .is_skipped = true},
        {.level = Level::day_0, .active = true},
        {.level = Level::day_0, .active = true, .option = true, .resumed = true},
        {.level = Level::day_0, .option = true, .wait = 7999ms},
        {.level = Level::day_0, .option = true, .wait = 8000ms, .is_skipped = true},
        {.level = Level::night_1, .active = true, .option = true},
    };
    for (const auto& each : cases) {
        // Names the row by its index when a check fails.
        SCOPED_TRACE(&each - cases);
        TutorialChoice choice;
        is_active = each.active;
        skips_tutorial = each.option;
        *game_was_resumed = each.resumed;
        enter(Level::frontend);
        choice.update();
        enter(each.level);
        *cutscene_is_starting = true;
        choice.update();
        // Nothing is skipped while a cutscene is starting; the choice is made once that is over.
        EXPECT_EQ(*pending_level, 0u);
        *cutscene_is_starting = false;
        now += each.wait;
        choice.update();
        EXPECT_EQ(*pending_level != 0, each.is_skipped);
        extras::travel_cancel();
        *pending_level = 0;
        // The choice is made once for each arrival, so a further update must not send the hero
        // away again.
        choice.update();
        EXPECT_EQ(*pending_level, 0u);
    }
}

// The first question in a level is answered with yes. After that only a tick count that falls,
// here from 500 to 60, means a new beginning; an unchanged one does not.
TEST_F(ApTutorialTest, LevelsBeginAnewWhenTheirClockDoes) {
    extras::LevelStart start;
    *current_level = Level::day_2;
    *tick_count = 60;
    EXPECT_TRUE(start.has_come());
    *tick_count = 500;
    EXPECT_FALSE(start.has_come());
    *tick_count = 60;
    EXPECT_TRUE(start.has_come());
    EXPECT_FALSE(start.has_come());
}

}  // namespace
