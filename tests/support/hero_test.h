// A hero in a room, with a controller, a pad and models that play as the test says.
#pragma once

#include "support/heap_test.h"
#include "support/stand_in.h"
#include "support/test_models.h"
#include "title/actors/actor_record.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/progress/progress_block.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/sound/sound_emitter.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

// Sets up a room with a hero in it, and the controller, pad and camera he is played with, by
// filling in the title's own globals. HeapTest::SetUp has to run first, because everything here is
// allocated with heap_new. The make functions build the single objects, and SetUp links them to
// each other and to globals such as current_room and hero_actor. Animation is left to the test,
// which drives it through show, show_frame and end_animation.
class HeroTest : public HeapTest {
  protected:
    void SetUp() override {
        using namespace title;
        HeapTest::SetUp();
        *model_node_type = 77;  // plain frames are neither of these
        *sound_emitter_node_type = 78;
        room = heap_new<RoomRecord>();
        room->frame = make_frame("room");
        *current_room = room;
        level_rooms[0] = room;
        *room_count = 1;

        hero = make_actor("hero");
        scene_frame_attach(room->frame, hero->frame, 0);
        controller = heap_new<HeroController>();
        hero->controller = controller;
        *hero_actor = hero;
        player_progress->health = 300;

        const auto pad = heap_new<InputDevice>();
        // One entry for each PadControl value, so the control numbers below can serve as indexes.
        pad->controls = heap_new<InputControl>(PadControl::count);
        *active_pad = pad;
        *move_horizontal_control = PadControl::left_stick_x;
        *move_vertical_control = PadControl::left_stick_y;
        *action_control = PadControl::a;
        *let_go_control = PadControl::b;
        *view_camera = make_frame("camera").as<CameraNode>();

        std::fill_n(Ptr<HeroModelRow>{hero_model_rows.address}.get(), 150, HeroModelRow{});  // he has no files
        // TestModels works on hero->models, which exists only from here on; that is why the member
        // is optional.
        models.emplace(hero->models);
        for (HeroModelSlot& slot : hero_models) {
            slot = {models->make(), 0, TestModels::last_frame, 30, true};
        }
        show(hero_models[0].model);
    }

    static Ptr<title::SceneFrame> make_frame(const char* name) {
        const auto frame = title::heap_new<title::SceneFrame>();
        frame->name = make_text(name);
        frame->worlds[0] = frame->worlds[1] = identity;
        return frame;
    }

    // "hero" takes five bytes, of which four are copied. The closing zero is not written here, so
    // this relies on heap_new handing out cleared memory.
    static Ptr<char> make_text(const std::string& text) {
        const auto copy = title::heap_new<char>(static_cast<u32>(text.size() + 1));
        std::copy(text.begin(), text.end(), copy.get());
        return copy;
    }

    // The frame is not attached to anything yet; the caller does that, as SetUp does for the hero.
    // The actor and its definition share one text, while the frame has a copy of its own. Giving
    // the actor another name later leaves the definition's file name as it was.
    static Ptr<title::ActorRecord> make_actor(const char* type) {
        const auto actor = title::heap_new<title::ActorRecord>();
        actor->kind = title::NamedObject::actor;
        actor->name = make_text(type);
        actor->frame = make_frame(type);
        actor->definition = title::heap_new<title::ObjectTypeDef>();
        actor->definition->file_name = actor->name;
        // Half sizes: the box is 60 wide and 180 high.
        actor->volume.half_extents = {30, 90, 30};
        return actor;
    }

    void show(Ptr<title::MultiPartModel> model) { models->show(model); }
    void show_frame(f32 frame) { models->show_frame(frame); }
    void end_animation() { models->end(); }
    // Compares addresses, so it can tell slots apart only while they hold different models.
    bool shows(title::HeroModel model) const { return hero->models.last_played == title::hero_models[model].model; }
    /// For states that look at other models than the one they began with.
    void play_all() {
        for (const title::HeroModelSlot& slot : title::hero_models) {
            show(slot.model);
        }
    }

    // Returns a reference, so a test that compares places before and after a move should keep the
    // first one in a Vec3 of its own.
    static const Vec3& place_of(Ptr<title::SceneFrame> frame) { return title::scene_frame_world(frame).translation(); }

    Ptr<title::RoomRecord> room;
    Ptr<title::ActorRecord> hero;
    Ptr<title::HeroController> controller;
    std::optional<TestModels> models;
};
