// Everything below the game, in the order in which one part needs the other.
#include "title/game/engine_startup.h"

#include "title/drawing/render_device.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/sound_emitter.h"
#include "title/system/heap.h"
#include "title/system/title_thread.h"

namespace title {

// The caller's configuration is first copied into the shared engine_config, and the later steps
// read that copy, so the draw list default ends up there and not in the caller's record.
constexpr Ptr<u32> engine_is_started{0x36EAD8};

GUEST_FUNCTION(sub_001774E0, engine_startup_run);
bool engine_startup_run(Ptr<EngineConfig> config) {
    *engine_config = *config;
    main_thread_record_register();
    heap_system_init(engine_config);
    render_device_create(engine_config);
    *search_count = 1;
    sound_emitter_set_mode(engine_config->sound_emitter_mode);
    // A capacity of 0 counts as unset and becomes 1024 before the allocation; the 225 from
    // game_main passes unchanged.
    if (engine_config->draw_list_capacity == 0) {
        engine_config->draw_list_capacity = 1024;
    }
    draw_list_allocate(engine_config->draw_list_capacity);
    *engine_is_started = 1;
    return true;
}

}  // namespace title
