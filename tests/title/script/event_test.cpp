// Events: their types from a file, what raises them, and the scripts that they start.
#include "title/script/event_types.h"

#include <bit>

#include "support/disc_test.h"
#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/hero/walking/door_passage.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/anim_play_record.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_pass.h"
#include "title/script/script_context.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Copies the text to the guest heap, where game records can point to it. One byte more than the
// text is allocated and not written here, so the end of the string depends on heap_new clearing
// its memory.
Ptr<char> keep(std::string_view text) {
    const Ptr<char> copy = heap_new<char>(static_cast<u32>(text.size() + 1));
    text.copy(copy.get(), text.size());
    return copy;
}

// Builds one entry of the definition file. The keywords are whole lines that already end with a
// line break, as the closing brace follows them directly.
std::string type(const char* name, const std::string& keywords = "") {
    return std::string("event\r\n{\r\nname(") + name + ")\r\n" + keywords + "}\r\n";
}

// A small level with a lamp below the hall and a hero on foot. Tests bind one event to the lamp's
// script, change the world or post the event, and then count what an event pass starts.
class EventTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        // Comes before the objects are added, because add_object reads plain_node_type for their
        // frames.
        node_type_start_module();
        std::filesystem::create_directories(folder + "/types");
        const std::string text = "value(1, text)\r\n";
        // The position in the file is the number of a type: "unused" is 0, "TIMER" 1 and "hit" 11.
        // The entry in front keeps 0 free, since that is also the number of an event that the file
        // does not name.
        write_types(type("unused") + type("TIMER") + type("Hero Near") + type("hero far") + type("volume", text) +
                    type("outside", text) + type("prompt 3", text) + type("prompt 6", text) + type("prompt 37", text) +
                    type("health") + type("animation", text) + type("hit") + type("ledge volume", text));
        event_definitions_load();

        *script_contexts = heap_new<ScriptContext>(ScriptContext::limit);
        // Puts every context into the free list, from which a pass takes one for each script that
        // it starts.
        for (u32 i = 0; i < ScriptContext::limit; ++i) {
            const Ptr<ScriptContext> script = *script_contexts + i;
            list_node_insert(*free_script_contexts, script->node, script);
        }
        controller = heap_new<HeroController>();
        controller->state = HeroState::on_foot;
        *active_pad = heap_new<InputDevice>();
        (*active_pad)->controls = heap_new<InputControl>(PadControl::count);

        lamp = add_object("hall.lamp");
        *hero_actor = add_object("hero1");
        (*hero_actor)->controller = controller;
        *root_object = add_object("hall");
        list_node_insert((*root_object)->node.as_head(), lamp->node, lamp);
        *level_slot_count = 1;
        // The slot ends after the objects added so far. Those that a test adds later lie beyond
        // this end.
        level_slots[0].end_object = *named_object_count;
    }

    void write_types(const std::string& types) { write("types/events.def", "events\r\n{\r\n" + types + "}\r\n"); }

    static Ptr<ActorRecord> add_object(const char* name) {
        const auto object = heap_new<ActorRecord>();
        object->name = keep(name);
        // The index has to be read before the count goes up at the end, so that
        // named_objects[table_index] is the object itself.
        object->table_index = static_cast<u16>(*named_object_count);
        object->frame = scene_frame_create(object->name, *plain_node_type, sizeof(SceneFrame));
        object->definition = heap_new<ObjectTypeDef>();
        object->definition->script_count = 1;
        object->definition->scripts = heap_new<ScriptProgram>();
        object->definition->scripts->name = keep("run");
        named_objects[(*named_object_count)++] = object;
        return object;
    }

    /// Ties an event to the lamp's script.
    Ptr<EventBinding> bind(Ptr<u32> event, const char* target = "", f32 first = 0, f32 second = 0) {
        // The single link replaces an earlier one and the bindings are built anew, so a test can
        // call this in a loop without the previous event starting scripts as well.
        ObjectTypeDef& definition = *lamp->definition;
        definition.link_count = 1;
        definition.links = heap_new<TypeLink>();
        TypeLink& link = *definition.links;
        link.event_type = static_cast<u16>(*event);
        link.target_name = keep(target);
        link.script_name = keep("run");
        // Parameters are raw words, so the bits of the float are stored and not its value
        // converted: 5.0f becomes 0x40A00000.
        link.first_parameter.words[0] = std::bit_cast<u32>(first);
        link.second_parameter.words[0] = std::bit_cast<u32>(second);
        event_bindings_build(level_slots);
        return lamp->event_bindings;
    }

    /// Gives the lamp a volume, to which its event refers.
    Ptr<EventBinding> bind_volume(Ptr<u32> event, const VolumeDef& volume) {
        const Ptr<char> name = keep("zone");
        lamp->definition->volume_count = 1;
        lamp->definition->volumes = heap_new<VolumeDef>();
        *lamp->definition->volumes = volume;
        // Set after the copy, which overwrites the whole definition including its name.
        lamp->definition->volumes->name = name;
        // The address of the name travels as a float with the same bits, and bind turns it back
        // into the same word.
        return bind(event, "myself", std::bit_cast<f32>(name.address));
    }

    /// How many scripts an event pass starts.
    static int pass() {
        const auto count = [] {
            int running = 0;
            for (auto node = running_scripts->first; node; node = node->next) {
                ++running;
            }
            return running;
        };
        // Nothing runs the started scripts in these tests, so they stay in the list, and the
        // number started is the difference between the two counts.
        const int before = count();
        event_pass_run();
        return count() - before;
    }

    static void move(Ptr<NamedObject> object, const Vec3& place) { scene_frame_move(object->frame, place); }

    Ptr<HeroController> controller;
    Ptr<ActorRecord> lamp;
};

TEST_F(EventTest, TypesComeFromTheirFile) {
    EXPECT_EQ(*event_type_count, 13);
    EXPECT_EQ(*timer_event, 1);
    EXPECT_EQ(*hit_event, 11);
    EXPECT_EQ(*spell_cast_event, 0) << "the file does not name it";
    // A timer is looked at in the pass itself, while a hit has to be posted by somebody.
    EXPECT_TRUE((*event_types)[1].poll);
    EXPECT_FALSE((*event_types)[11].poll);

    // The extra brace closes the first list and opens another one, which the brace from
    // write_types ends. The file thus holds two lists, with "lost" in the first.
    write_types(type("lost") + "}\r\nevents\r\n{\r\n" +
                type("a name with more characters than there is room for",
                     "value(2, text)\r\nvalue(1, NUMBER)\r\nvalue(3, text)\r\nvalue(0, text)\r\nvalue(-9, text)\r\n"
                     "value(1, nonsense)\r\nvalue(1)\r\n"));
    event_definitions_load();
    ASSERT_EQ(*event_type_count, 1) << "a second list replaces the first";
    const EventType& only = (*event_types)[0];
    EXPECT_EQ(std::strlen(only.name), 31);
    // The file counts slots from 1: value(1, NUMBER) gives slot 0 the kind 0, and value(2, text)
    // gives slot 1 the kind 1. The numbers 3, 0 and -9 lie outside the two slots, and the lines
    // with an unknown kind or none must not change slot 0.
    EXPECT_EQ(only.slot_count, 2);
    EXPECT_EQ(event_type_get_slot_kind(0, 0), 0);
    EXPECT_EQ(event_type_get_slot_kind(0, 1), 1);
    EXPECT_FALSE(only.poll);
    // With the folder gone there is no file to read, and loading still has to return.
    std::filesystem::remove_all(folder + "/types");
    event_definitions_load();
}

TEST_F(EventTest, TargetsAreNamedFromTheirOwner) {
    const auto door = add_object("hall.door"), handle = add_object("hall.lamp.handle");
    // Names are looked up from hall.lamp. "handle" becomes hall.lamp.handle, "parent.door" goes up
    // to the hall and finds hall.door, and plain "door" would be hall.lamp.door, which does not
    // exist. An empty name is the owner itself.
    const struct {
        const char* name;
        Ptr<NamedObject> target;
    } cases[] = {{"", lamp}, {"handle", handle}, {"parent.door", door}, {"door", nullptr}};
    for (const auto& [name, target] : cases) {
        EXPECT_EQ(bind(hit_event, name)->target, target) << name;
    }
}

TEST_F(EventTest, PostedEventsStartScripts) {
    const auto binding = bind(hit_event);
    // One of these three posts fits the binding. The second has another event, the third another
    // object.
    event_post(*hit_event, lamp, 7);
    event_post(*timer_event, lamp, 7);
    event_post(*hit_event, *hero_actor, 7);
    EXPECT_EQ(pass(), 1);
    const auto script = running_scripts->first->owner.as<ScriptContext>();
    EXPECT_EQ(script->owner, lamp);
    // The script receives the target in slot 0 and the posted value, here 7, in slot 1.
    EXPECT_EQ(script->parameters.slots[0].object, lamp);
    EXPECT_EQ(script->parameters.slots[1].object.address, 7);
    EXPECT_EQ(pass(), 0);

    // What counts is the moment of the post: the lamp is visible again before the pass, and still
    // nothing starts.
    lamp->frame->set(SceneFrame::hidden, true);
    event_post(*hit_event, lamp, 7);
    lamp->frame->set(SceneFrame::hidden, false);
    binding->is_active = false;
    event_binding_post(binding, 7);
    EXPECT_EQ(pass(), 0);
    binding->is_active = true;
    // A binding without a script accepts the post, so it is pending until the next pass, which has
    // to drop it instead of keeping it for later.
    binding->script = nullptr;
    event_binding_post(binding, 7);
    EXPECT_EQ(level_slots[0].pending_count, 1);
    EXPECT_EQ(pass(), 0);
    EXPECT_EQ(level_slots[0].pending_count, 0) << "there is no script to wait for";
}

TEST_F(EventTest, SomeEventsHappenToNobody) {
    for (const Ptr<u32> event : {hit_event, patrol_chase_event}) {
        // No object has this name, so the binding has no target.
        const auto binding = bind(event, "nobody");
        event_binding_post(binding, 0);
        EXPECT_EQ(pass(), 1) << "whose link it is does not matter";
        event_post(*event, lamp, 0);
        EXPECT_EQ(pass(), 0);
        // A post for no object reaches the binding without a target for patrol_chase_event, but
        // not for hit_event.
        event_post(*event, nullptr, 0);
        EXPECT_EQ(pass(), event == patrol_chase_event);
    }
}

TEST_F(EventTest, NoEventIsLostWhileScriptsRun) {
    const auto binding = bind(hit_event);
    testing::internal::CaptureStderr();
    const auto post = [&](int count) {
        for (int i = 0; i < count; ++i) {
            event_binding_post(binding, 0);
        }
    };
    // Five of the 30 find no room and are gone: the next pass starts just the 20 posted after it.
    post(30);
    EXPECT_EQ(pass(), 25) << "as many as there is room for";
    post(20);
    EXPECT_EQ(pass(), 20);
    // 45 contexts are in use by now, so five of the eight events get the last ones and three stay
    // pending.
    post(8);
    EXPECT_EQ(pass(), 5) << "no more contexts";
    const auto ended = running_scripts->first;
    // Does by hand what the end of a script does to its context: it goes back to the free list,
    // and one of the three waiting events can take it.
    list_node_unlink(*ended);
    list_node_insert(*free_script_contexts, *ended, ended->owner);
    EXPECT_EQ(pass(), 1) << "those that waited start later";
    EXPECT_EQ(level_slots[0].pending_count, 2);
    testing::internal::GetCapturedStderr();
}

TEST_F(EventTest, WhatHappensInEveryTickWaitsOnce) {
    const auto binding = bind(hit_event);
    // Two rounds of 25 use up the contexts, so that whatever is posted afterwards has to wait.
    for (int i = 0; i < 2; ++i) {
        for (int j = 0; j < 25; ++j) {
            event_binding_post(binding, 0);
        }
        EXPECT_EQ(pass(), 25);
    }
    // The same event with the same value is posted once a tick. It joins the one that already
    // waits, so 40 ticks leave one entry.
    for (int tick = 0; tick < 40; ++tick) {
        event_binding_post(binding, 0);
        EXPECT_EQ(pass(), 0);
    }
    EXPECT_EQ(level_slots[0].pending_count, 1) << "others find room";
    // The value 7 differs from the waiting 0, and two equal posts within one tick are both kept,
    // which makes 1 + 2 = 3.
    event_binding_post(binding, 7);
    event_binding_post(binding, 7);
    EXPECT_EQ(level_slots[0].pending_count, 3) << "these two happen in one tick";
}

TEST_F(EventTest, TimersAndDistances) {
    *game_clock = 10;
    // The interval is two seconds. The timer starts a script at 10 and not yet at 12, exactly two
    // seconds later. At 50 it starts one script, and the intervals missed in between are not made
    // up for.
    bind(timer_event, "", 2);
    EXPECT_EQ(pass(), 1);
    *game_clock = 12;
    EXPECT_EQ(pass(), 0);
    *game_clock = 50;
    EXPECT_EQ(pass(), 1);
    EXPECT_EQ(pass(), 0);

    const struct {
        Ptr<u32> event;
        f32 distance;
        int count;
    } cases[] = {
        {hero_near_event, 5, 1}, {hero_near_event, 5.1f, 0}, {hero_far_event, 5, 0}, {hero_far_event, 5.1f, 1}};
    // The limit itself counts as near: at distance 5 the near event starts and the far one does
    // not, and at 5.1 it is the other way round. The clock stands still, so the second pass lies
    // within the interval of one second.
    for (const auto& [event, distance, count] : cases) {
        bind(event, "", 5, 1);
        move(*hero_actor, {distance, 0, 0});
        EXPECT_EQ(pass(), count) << distance;
        EXPECT_EQ(pass(), 0) << "it waits for its interval";
    }
}

TEST_F(EventTest, VolumesFollowTheirShape) {
    constexpr f32 s = 0.70710677f;
    // The first half extent is the radius, so along x the ball ends at 1 + 2 = 3. A place on the
    // surface, as at x = 3, is neither inside nor outside.
    const VolumeDef ball{.shape = VolumeDef::ball, .centre = {1, 0, 0}, .half_extents = {2, 0, 0}};
    // Turned by 45 degrees about y. The place (2.5, 0, 0) lies 1.77 along the first axis and is
    // inside, while (1.9, 0, 1.9) lies 2.69 along it and is outside. Prompts expect the opposite,
    // as if the box were not turned: 2.5 is beyond the half extent 2, and 1.9 is not.
    const VolumeDef turned{
        .shape = VolumeDef::box, .half_extents = {2, 1, 2}, .axes = {{s, 0, s}, {0, 1, 0}, {-s, 0, s}}};
    const struct {
        VolumeDef volume;
        Vec3 place;
        int inside, outside, prompt;
    } cases[] = {
        {ball, {2.9f, 0, 0}, 1, 0, 1},   {ball, {3, 0, 0}, 0, 0, 0},         {ball, {3.1f, 0, 0}, 0, 1, 0},
        {turned, {2.5f, 0, 0}, 1, 0, 0}, {turned, {1.9f, 0, 1.9f}, 0, 1, 1}, {turned, {0, 1, 0}, 0, 0, 0},
        {{}, {0, 0, 0}, 0, 0, 0},
    };
    (*active_pad)->controls[*action_control].press = 1;
    // The action button counts as pressed in all these cases, so whether the prompt starts its
    // script depends on the place.
    for (const auto& [volume, place, inside, outside, prompt] : cases) {
        move(*hero_actor, place);
        bind_volume(volume_inside_event, volume);
        EXPECT_EQ(pass(), inside) << place.x;
        bind_volume(volume_outside_event, volume);
        EXPECT_EQ(pass(), outside) << place.x;
        bind_volume(prompt_6_event, volume);
        EXPECT_EQ(pass(), prompt) << place.x;
    }
    move(*hero_actor, {1, 0, 0});
    bind_volume(ledge_volume_event, ball)->script = nullptr;
    EXPECT_EQ(pass(), 0);
    EXPECT_TRUE(*second_ledge_test) << "this event needs no script";

    // The hero is still at the centre of the ball, but while he flies the volume does not count.
    controller->state = HeroState::flying;
    bind_volume(volume_inside_event, ball);
    EXPECT_EQ(pass(), 0);
}

TEST_F(EventTest, PromptsAreOfferedWhileTheyHold) {
    std::string offers;
    *context_action = ContextAction::door;
    // Hides the pass of the fixture to note each change of the offered action as well. An offer
    // that stays the same adds nothing.
    const auto pass = [&] {
        const ContextAction before = *context_action;
        const auto result = EventTest::pass();
        if (*context_action != before) {
            offers += std::to_string(*context_action) + " ";
        }
        return result;
    };
    const VolumeDef ball{.shape = VolumeDef::ball, .half_extents = {2, 0, 0}};
    EXPECT_EQ(pass(), 0);
    EXPECT_EQ(offers, "") << "others offer actions, too";
    for (const Ptr<u32> event : {prompt_3_event, prompt_6_event, prompt_37_event}) {
        bind_volume(event, ball);
        EXPECT_EQ(pass(), 0) << "the button is not pressed";
        // Leaving the fitting state withdraws the offer, which adds a 0. The second pass shows
        // that it is withdrawn once and not again.
        controller->state = HeroState::hanging;
        pass();
        pass();
        controller->state = HeroState::idling;
    }
    EXPECT_EQ(offers, "3 0 6 0 37 0 ");
}

TEST_F(EventTest, AnimationsPassFrames) {
    const auto model = heap_new<MultiPartModel>();
    const auto animation = heap_new<AnimPlayRecord>();
    const Ptr<char> name = keep("wave");
    // Spelled differently from the "wave" in the link, as the case of the name must not matter.
    std::strcpy(model->name, "Wave");
    model->part_count = 1;
    model->parts = heap_new<MultiPartSlot>();
    model->parts->part = animation;
    lamp->models.last_played = model;
    animation->last_frame = 20;
    const auto binding = bind(animation_frame_event, "", std::bit_cast<f32>(name.address), 10);
    const auto passes_at = [&](PlayMode mode, std::initializer_list<f32> frames) {
        std::string text;
        // The binding remembers the frame that it saw last, as the bits of a float. With -1 a new
        // sequence starts before frame 0.
        binding->watched = std::bit_cast<u32>(-1.0f);
        for (const f32 frame : frames) {
            animation->play_mode = mode;
            // With a rate of 0 the animation stands exactly at its anchor, whatever the clock
            // says.
            animation->rate = 0;
            animation->anchor = frame;
            text += pass() ? 'x' : '.';
        }
        return text;
    };
    // The event waits for frame 10. It comes when the frame is reached or passed, not again at
    // 10.5 or 15, and once more at 12 after the loop has gone back to 3.
    EXPECT_EQ(passes_at(PlayMode::loop, {0, 5, 9.9f, 10, 10.5f, 15, 3, 12}), "...x...x");
    EXPECT_EQ(passes_at(PlayMode::loop, {12, 20}), "x.") << "the frame was skipped";
    EXPECT_EQ(passes_at(PlayMode::once_backward, {0, 9, 10, 11}), "..x.") << "frames 20, 11, 10 and 9";
    // Another animation is playing now, so passing frame 10 means nothing to the link.
    std::strcpy(model->name, "walk");
    EXPECT_EQ(passes_at(PlayMode::loop, {0, 12}), "..");
}

}  // namespace
