// Lights that share a name are switched together, wherever they are.
#include "title/script/commands/script_ambience.h"

#include "title/camera/camera_shake.h"
#include "title/camera/follow_camera.h"
#include "title/input/pad_feedback.h"
#include "title/lights/scene_lights.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_objects.h"
#include "title/script/event_pass.h"
#include "title/script/script_command.h"
#include "title/script/script_context.h"
#include "title/shadows/shadow_record.h"
#include "title/sound/footsteps.h"
#include "title/system/game_state.h"

namespace title {

// Passes script arguments on to the shadow, pad, camera, footstep and light code, converting units
// and number types on the way. Most commands are a single call; the camera shake and the ledge
// test instead write globals.
SCRIPT_COMMAND(sub_0004A6C0, script_shadow_set_vector);
void script_shadow_set_vector(f32 red, f32 green, f32 blue) {
    // Scales 0 to 255 down to 0 to 1, so 51 becomes 0.2.
    constexpr Number byte_unit{0x201B88, 1 / 255.0};
    const f32 unit = byte_unit;
    shadow_record_set_colour(red * unit, green * unit, blue * unit);
}

SCRIPT_COMMAND(sub_0004A920, script_pad_vibrate);
void script_pad_vibrate(s32 channel, f32 strength, f32 seconds) {
    pad_feedback_request(static_cast<u32>(channel), strength, seconds);
}

SCRIPT_COMMAND(sub_0004AA40, script_shadows_refresh);
// The argument is ignored: naming one object still marks every shadow parameter record.
void script_shadows_refresh(OrNone<NamedObject>) {
    shadow_params_mark_all();
}

SCRIPT_COMMAND(sub_0004AB00, script_camera_shake);
void script_camera_shake(f32 seconds, f32 strength) {
    // Scripts give the strength in hundredths, so 50 is stored as 0.5. The end is a point on the
    // game clock, and a new shake replaces both values of a running one.
    constexpr Number strength_unit{0x1FABC8, 0.01};
    *shake_end = seconds + *game_clock;
    *shake_strength = strength * strength_unit;
}

SCRIPT_COMMAND(sub_0004AE60, script_follow_camera_place);
void script_follow_camera_place() {
    follow_camera_place();
}

SCRIPT_COMMAND(sub_0004AE70, script_follow_camera_snap);
void script_follow_camera_snap() {
    follow_camera_place(true);
}

SCRIPT_COMMAND(sub_0004AE80, script_footstep_play);
void script_footstep_play(ScriptContext& script) {
    footstep_play(script.owner);
}

SCRIPT_COMMAND(sub_0004AEA0, script_ledge_set_test);
// Zero and negative numbers both switch the test off.
void script_ledge_set_test(f32 value) {
    *second_ledge_test = value > 0;
}

SCRIPT_COMMAND(sub_0004AED0, script_named_light_add);
void script_named_light_add(Ptr<char> name, f32 unused, f32 shines_when_near) {
    // The name must leave room for its terminating zero in the light's field; a longer one makes
    // the command do nothing.
    if (std::strlen(name.get()) < sizeof(NamedLight::name)) {
        scene_light_add_named(name, static_cast<u32>(math_floor_to_int(unused)),
                              static_cast<u32>(math_floor_to_int(shines_when_near)));
    }
}

SCRIPT_COMMAND(sub_0004AFD0, script_named_light_switch);
// The number is turned into an integer before it is passed on, so a fraction such as 0.5 counts as
// 0, not as on.
void script_named_light_switch(Ptr<char> name, f32 is_on) {
    scene_light_switch_named(name, static_cast<u32>(math_floor_to_int(is_on)));
}

}  // namespace title
