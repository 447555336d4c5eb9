// The cutscene in which seven lamps are lit. The game runs its own code for it, and knows where exactly they hang.
#include <array>

#include "guest/format.h"
#include "title/cutscenes/staged_events.h"
#include "title/cutscenes/staged_scenes.h"
#include "title/cutscenes/staging_state.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_names.h"
#include "title/effects/glows/growing_glow.h"
#include "title/objects/named_objects.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

namespace {

// Lights seven lamps once, as soon as the cutscene's clock has passed 0. For each lamp whose owner
// is found, a cloud effect and, with one exception, a point light are created and hung under the
// owner's lamp frame, and the light is attached to the objects in its row of the table. The lamp's
// index ties everything together: owner, place, names, lit objects and storage slot. What is
// created stays in staged_effects and staged_lights until staging_state_close destroys it.
constexpr u32 lamp_count = 7;

// The order must match lit_objects, and the count must match the seven slots of staged_effects and
// staged_lights.
constexpr Ptr<char> lamp_owners[lamp_count] = {Text{0x207FB4, "lamp owner 1"}, Text{0x2096D0, "lamp owner 2"},
                                               Text{0x2096AC, "lamp owner 3"}, Text{0x209698, "lamp owner 4"},
                                               Text{0x209684, "lamp owner 5"}, Text{0x2095D4, "lamp owner 6"},
                                               Text{0x2096C0, "lamp owner 7"}};

/// What each lamp lights.
constexpr std::array<Ptr<char>, 6> lit_objects[lamp_count] = {
    {Text{0x20A21C, "l1"}, Text{0x20A214, "l2"}},
    {Text{0x20A20C, "l3"}, Text{0x20A208, "l28"}, Text{0x201B08, "group"}, Text{0x20A1F8, "l5"}, Text{0x20A1E4, "l6"}},
    {Text{0x20A1DC, "l7"}, Text{0x20A1C8, "l8"}, Text{0x20A1B4, "l9"}, Text{0x20A1A0, "l10"}, Text{0x20A18C, "l11"},
     Text{0x20A1E4, "l6"}},
    {Text{0x20A170, "l12"}, Text{0x20A15C, "l13"}, Text{0x20A148, "l14"}, Text{0x20A134, "l15"}, Text{0x20A120, "l16"}},
    {Text{0x20A118, "l17"}, Text{0x20A104, "l18"}, Text{0x208AA4, "l28_2"}, Text{0x20A0F4, "l19"},
     Text{0x20A214, "l2"}},
    {},
    {Text{0x20A0D8, "l20"}, Text{0x207FC4, "l21"}, Text{0x209714, "l22"}, Text{0x20A0D0, "l23"}, Text{0x20A1E4, "l6"}},
};

/// Where a lamp hangs from its owner. Which of these numbers the lamps behind the first one have, only the game knows.
Vec3 lamp_place(u32 lamp) {
    constexpr Number first_lamp_x{0x20A250, 200}, other_lamp_x{0x204FAC, 2.5}, other_lamp_y{0x200F9C, 15},
        other_lamp_z{0x20A244, 8};
    constexpr Number first_lamp_y{0x20A24C, 5}, first_lamp_z{0x20A248, 2};
    // With the numbers written here the first lamp hangs at (200, 5, 2) and each other one at
    // (2.5, 15, 8), relative to the parent frame.
    return lamp == 0 ? Vec3{first_lamp_x, first_lamp_y, first_lamp_z} : Vec3{other_lamp_x, other_lamp_y, other_lamp_z};
}

void light_lamp(u32 lamp, Ptr<SceneFrame> parent) {
    // An index, so this is the sixth lamp; its row in lit_objects is empty.
    constexpr u32 without_light = 5;
    constexpr f32 reach = 30000;
    Mat4 place = identity;
    place.translation() = lamp_place(lamp);
    const u32 number[] = {lamp};
    // The index becomes part of the name: with the format written here, lamp 3 gives "lamp 3".
    const GuestText effect_name(format_text(Text{0x20A234, "lamp %d"}, Arguments{number}));
    // A failed creation skips just this block; the light below is still made.
    if (const Ptr<EffectObject> effect = effect_create_by_name(Text{0x1FBF58, "cloud"}, effect_name)) {
        staged_effects[lamp] = effect;
        effect_object_command(effect, EffectCommand::start, 1);
        // The size follows from the index: 0 for the first lamp, 6 for the last.
        growing_glow_set_size(effect.as<GrowingGlow>(), static_cast<f32>(lamp));
        // A null parent leaves the effect unhung, but it is already in its slot and so still gets
        // destroyed at the end.
        staged_frame_hang(parent, effect, place);
    }
    // The effect is complete at this point. The slot in staged_lights stays as it was.
    if (lamp == without_light) {
        return;
    }
    const GuestText light_name(format_text(Text{0x20A224, "lamp light %d"}, Arguments{number}));
    const Ptr<EffectLight> light = effect_light_create(light_name, {.kind = LightParams::point, .fall_off = 2});
    if (!light) {
        return;
    }
    // Stored before the light is set up and hung, so staging_state_close can find it even without
    // a parent.
    staged_lights[lamp] = light.as<LightNode>();
    effect_light_set(light, {0.2f, 0.2f, 0.1f, 0}, reach);
    effect_light_switch(light, true);
    staged_frame_hang(parent, light, place);
    // Each row has six places, and unused ones hold null names. The first row has two names, so
    // four places are passed over.
    for (const Ptr<char> name : lit_objects[lamp]) {
        if (const Ptr<NamedObject> object = name ? named_object_find(name) : nullptr) {
            effect_light_attach_to_object(light, object);
        }
    }
}

void light_all() {
    for (u32 lamp = 0; lamp < lamp_count; ++lamp) {
        const Ptr<NamedObject> owner = named_object_find(lamp_owners[lamp]);
        // A missing owner costs only its own lamp; the others keep their index and with it their
        // slots and objects.
        if (owner && owner->frame) {
            light_lamp(lamp, scene_frame_find(owner->frame, Text{0x20A254, "lamp"}, 0));
        }
    }
}

}  // namespace

void staged_lamps_light() {
    // The mark is reset by staging_state_close as well as by the next first opening, so the lamps
    // can be lit again in a later staging.
    staged_events_run({{lamps_are_lit, 0, light_all}});
}

}  // namespace title
