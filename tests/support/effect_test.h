// A test of visual effects: they can be created as a level does it, run frame by frame, and what they draw is noted.
#pragma once

#include "support/drawing_test.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_class_registry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_names.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/maths/random_numbers.h"
#include "title/scene/light_node.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"

class EffectTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        title::node_type_start_module();
        title::effect_list_init();
        title::particle_emitter_register();
        title::commanded_effects_register();
    }

    /// Creates an effect as a level does, by the name of its class.
    template <class Effect>
    static Ptr<Effect> create(const char* class_name) {
        return title::effect_create_by_name(GuestText(class_name), GuestText("test effect")).template as<Effect>();
    }

    /// Lets the title's update run for a frame of this length.
    static void update(Ptr<title::EffectObject> effect, f32 seconds) {
        *title::effect_frame_time = seconds;
        effect->update(effect);
    }

    /// Draws the effect now, and returns its vertices with their places in the world.
    std::vector<title::BatchVertex> draw(Ptr<title::EffectObject> effect, const Vec3& place = {}) {
        renderer->vertices.clear();
        Mat4 matrix = identity;
        matrix.translation() = place;
        title::node_types[effect->type].draw.as<title::EffectDraw>()(effect, matrix, true);
        return renderer->vertices;
    }
};

/// Effects that take commands may have lights and emitters.
class CommandedEffectTest : public EffectTest {
  protected:
    void SetUp() override {
        EffectTest::SetUp();
        title::random_seed();
        *title::scene_camera_world = identity;
        title::mesh_panel_register_type();
        title::light_node_register();
        title::effect_light_register();
    }

    /// Runs some frames of a 50th of a second.
    void run(Ptr<title::EffectObject> effect, int frames) {
        for (int i = 0; i < frames; ++i) {
            if (effect->update) {
                update(effect, 0.02f);
            }
            if (title::node_types[effect->type].draw) {
                drawn = draw(effect, {10, 20, 30});
            }
        }
    }

    std::vector<title::BatchVertex> drawn;
};
