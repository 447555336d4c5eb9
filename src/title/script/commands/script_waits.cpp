// The random numbers are those of the generator that all the game shares.
#include "title/script/commands/script_waits.h"

#include "title/hud/context_action.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/progress/task_list.h"
#include "title/rooms/door_link.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"

namespace title {

SCRIPT_COMMAND(sub_00048660, script_event_binding_switch);
void script_event_binding_switch(Ptr<EventBinding> binding, f32 value) {
    binding->is_active = value > 0;
    if (binding->is_active && binding->type == *task_panel_event) {
        task_list_raise_panel();
    }
}

SCRIPT_COMMAND(sub_00048770, script_random_get_fraction);
void script_random_get_fraction(f32& result, f32 factor) {
    result = static_cast<f32>(factor * game_random_fraction());
}

SCRIPT_COMMAND(sub_00048790, script_random_get_index);
void script_random_get_index(f32& result, f32 count) {
    const u32 previous = static_cast<u32>(math_floor_to_int(result));
    result = static_cast<f32>(game_random_other_index(static_cast<u32>(math_floor_to_int(count)), previous));
}

SCRIPT_COMMAND(sub_000487E0, script_seconds_wait);
bool script_seconds_wait(ScriptContext& script, f32 seconds) {
    if (script.wait_time == 0) {
        script.wait_time = *game_clock + seconds;
    }
    return *game_clock > script.wait_time;
}

SCRIPT_COMMAND(sub_000489C0, script_context_action_set);
void script_context_action_set(s32 action) {
    constexpr s32 not_at_doors = 19;
    if (action == not_at_doors && door_offer->is_offered) {
        return;
    }
    if (action == ContextActions::slide) {
        *context_action_is_locked = true;
    }
    context_action_offer(static_cast<ContextAction>(action));
}

SCRIPT_COMMAND(sub_00048A00, script_context_action_unlock);
void script_context_action_unlock() {
    *context_action_is_locked = false;
}

}  // namespace title
