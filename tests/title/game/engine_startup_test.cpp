// The start of everything below the game.
#include "title/game/engine_startup.h"

#include "support/stand_in.h"
#include "support/title_test.h"
#include "title/drawing/render_device.h"
#include "title/scene/scene_draw_list.h"
#include "title/sound/sound_emitter.h"
#include "title/system/heap.h"

using namespace title;

namespace {

TEST_F(TitleTest, TheEngineStartsInOrder) {
    std::vector<std::string> calls;
    stand_in(render_device_create, [&](Ptr<EngineConfig> config) {
        calls.push_back("picture " + std::to_string(config->width));
        return heap_allocate(16, 1, false) != nullptr;
    });
    stand_in(sound_emitter_set_mode, [&](u32 mode) { calls.push_back("sound " + std::to_string(mode)); });
    stand_in(draw_list_allocate, [&](u32 capacity) { calls.push_back("list " + std::to_string(capacity)); });
    // No capacity for the draw list is given here, so the 1024 expected below has to come from the
    // start itself.
    const GuestLocal<EngineConfig> config(EngineConfig{
        .width = 640, .heap_size = 0x100000, .heap_descriptors = 64, .heap_alignment = 16, .sound_emitter_mode = 3});
    EXPECT_TRUE(engine_startup_run(config.ptr()));
    EXPECT_EQ(calls, (std::vector<std::string>{"picture 640", "sound 3", "list 1024"}));
    EXPECT_EQ(engine_config->draw_list_capacity, 1024u);
    EXPECT_EQ(*engine_is_started, 1u);
}

}  // namespace
