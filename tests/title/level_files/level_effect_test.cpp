// Particles and animated sprites that a level places.
#include "title/level_files/level_effect.h"

#include <bit>

#include "support/heap_test.h"
#include "support/stand_in.h"
#include "title/effects/element_array_node.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/models/animation/animated_value.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/node_type.h"

using namespace title;

namespace {

// Builds level effects from a hand-made property list and checks which particles, sprites and
// handlers come out. The fixture registers one shape builder under three particle names and fills
// a source object; a test appends properties, creates the effect as a panel or as an element
// array, and reads the result back through its frame and handler. Properties must be in the list
// before the effect is created from it. The builder's half height of 6 and least speed of 10 come
// back in the expectations.
void build_grain(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    *shape_slot = particle_shape_block_create(0, 0, 0, 1, 0);
    (*shape_slot)->sizes[0] = {5, 6};
    particle_params_clear_slots(params);
    particle_params_set_speed_range(params, 10, 30);
}
GUEST_FUNCTION(sub_001EDF30, build_grain);

class LevelEffectTest : public HeapTest {
  protected:
    void SetUp() override {
        // The base set-up comes first because the steps below allocate from the heap.
        HeapTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        mesh_panel_register_type();
        element_array_node_register_type();
        particle_emitter_register();
        // All three names share one builder, so any difference between the kinds comes from the
        // name alone.
        for (const Ptr<char> kind : {keep("grain"), kept_particle_1_name, unspawned_emitter_1_name}) {
            particle_def_register(kind, build_grain);
        }
        source = heap_new<NamedObject>();
        source->name = keep("effect");
        source->definition = heap_new<ObjectTypeDef>();
        // add_word does not check this limit; the longest list below has 10 entries.
        source->definition->properties = heap_new<TypeProperty>(20);
        add(effect_count_property, 4);
    }

    // The copy gives the text an address that fits in a property word. It holds at most 31
    // characters and the terminator.
    static Ptr<char> keep(const char* text) {
        const auto copy = heap_new<char>(32);
        std::strcpy(copy.get(), text);
        return copy;
    }
    void add_word(Ptr<char> name, u32 word) const {
        source->definition->properties[source->definition->property_count++] = {.name = name, .value = {{word}}};
    }
    // The word holds the bits of the float, not the whole number: 4 is stored as 0x40800000.
    void add(Ptr<char> name, f32 number) const { add_word(name, std::bit_cast<u32>(number)); }
    // The emitter's name goes in last, which lets a test swap it by overwriting the final entry.
    void emit(Ptr<char> kind) const {
        add(effect_kind_property, 2);
        add_word(emitter_property, kind.address);
    }
    static Ptr<ParticleEmitter> emitter_of(Ptr<LevelEffectObject> object) {
        return object->handler.as<ParticleEmitter>();
    }

    Ptr<NamedObject> source;
};

TEST_F(LevelEffectTest, ParticlesGoWithTheirRoomAndComeBack) {
    emit(keep("grain"));
    // The owner is a bare number, checked only as the emitter's control word.
    const Ptr<LevelEffectObject> effect = level_effect_create_panel(source, Ptr<NamedObject>{0x1234});
    const auto panel = effect->frame.as<MeshPanelNode>();
    EXPECT_EQ(effect->behaviour_state, Behaviour::level_effect);
    // A count of 4 gives a panel 12 sprites, three for each, but an element array 4 elements.
    EXPECT_EQ(panel->sprite_count, 12u);
    EXPECT_EQ(panel->handler, effect->handler);
    EXPECT_EQ(emitter_of(effect)->control, 0x1234u);
    EXPECT_FALSE(panel->sprites);  // its room sleeps

    level_effect_restart_particles(effect);
    ASSERT_TRUE(panel->sprites);
    // Emitter and panel share one block: the particles are the panel's sprites under another type.
    EXPECT_EQ(emitter_of(effect)->particles, panel->sprites.as<Particle>());
    EXPECT_EQ(emitter_of(effect)->particles[11].half_height, 6);
    EXPECT_EQ(emitter_of(effect)->particles[11].half_width, 0);  // not seen yet
    level_effect_free_particles(effect);
    EXPECT_FALSE(panel->sprites);
    level_effect_release(effect);
}

TEST_F(LevelEffectTest, SomeParticlesAreKeptAndSomeNeverMade) {
    emit(kept_particle_1_name);
    const Ptr<LevelEffectObject> kept = level_effect_create_panel(source, nullptr);
    const auto panel = kept->frame.as<MeshPanelNode>();
    // With this name the sprites exist straight after creation, and a restart must leave the same
    // block in place.
    const Ptr<Sprite> sprites = panel->sprites;
    ASSERT_TRUE(sprites);
    level_effect_restart_particles(kept);
    EXPECT_EQ(panel->sprites, sprites);
    level_effect_free_particles_always(kept);
    EXPECT_FALSE(panel->sprites);

    // Overwriting the last word changes the kind without leaving two emitter entries in the list.
    source->definition->properties[source->definition->property_count - 1].value.words[0] =
        unspawned_emitter_1_name.address;
    // The name keeps a panel from getting an emitter, but not an element array.
    EXPECT_FALSE(level_effect_create_panel(source, nullptr)->handler);
    EXPECT_TRUE(level_effect_create_elements(source)->handler);
}

TEST_F(LevelEffectTest, PropertiesSetTheParticlesInMotion) {
    emit(keep("grain"));
    // The builder's least speed of 10 stays, so the range becomes 50 - 10 = 40.
    add(greatest_speed_property, 50);
    add(red_rate_property, 0.5f);
    add(width_rate_property, 2);
    // The digit in the name picks the slot: "pull1" and "py1" both land in behaviours[1].
    add(keep("pull1"), 1);
    add(keep("py1"), -9);
    add(keep("py2"), -9);  // without "pull2" it counts for nothing
    add(emission_rate_property, 7);
    const Ptr<LevelEffectObject> effect = level_effect_create_elements(source);
    EXPECT_EQ(effect->frame.as<ElementArrayNode>()->count, 4u);
    const ParticleParams& params = emitter_of(effect)->params;
    EXPECT_EQ(params.least_speed, 10);
    EXPECT_EQ(params.speed_range, 40);
    EXPECT_EQ(params.colour_rates[0], 0.5f);
    EXPECT_EQ(params.size_rates[0], 2);
    EXPECT_EQ(params.behaviours[1].kind, 1);
    EXPECT_EQ(params.behaviours[1].acceleration.y, -9);
    EXPECT_EQ(params.behaviours[2].kind, 0);
    EXPECT_EQ(params.emission_rate, 7);
}

TEST_F(LevelEffectTest, OthersShowAnAnimatedValue) {
    u32 count = 0;
    // Without an emitter property the effect asks for an animated value. The replacement notes the
    // element count and returns null, so the handler stays empty while the frame is still made.
    stand_in(animated_value_create, [&](Ptr<const AnimatedValueSettings> settings) {
        count = settings->element_count;
        return Ptr<TypedObject>{};
    });
    const Ptr<LevelEffectObject> effect = level_effect_create_panel(source, nullptr);
    EXPECT_EQ(count, 12u);
    EXPECT_FALSE(effect->handler);
    EXPECT_EQ(effect->frame.as<MeshPanelNode>()->stride, sizeof(Sprite));
}

}  // namespace
