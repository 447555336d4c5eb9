// Particles: the registry of their kinds, the life of emitters, what definition files make, and how particles move.
#include "support/disc_test.h"
#include "support/picture_time.h"
#include "title/effects/effect_list.h"
#include "title/effects/element_array_node.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/particle_emitter_record.h"
#include "title/effects/particles/particle_type.h"
#include "title/effects/particles/spread_particles.h"
#include "title/files/grammar_parser.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/node_type.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

// Drives emitters by hand through a small kind named "spark", whose builder gives one start value
// of each sort and counts its calls here. Tests spawn an emitter, move the frame clock on and
// evaluate it, then read the particles straight from its array. Kinds can also come from a
// definition file, whose emitter records reach the tests through a callback that collects them in
// a global list. Both globals outlive a test, so they are reset before they are used.
int builds;

/// One start value of each kind: at (1, 2, 3) along y, half red, 5 by 6.
void build_spark(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    ++builds;
    // The block goes into the caller's slot as well as the local, since the slot is how the caller
    // gets the shape.
    const Ptr<ParticleShapeBlock> shape = *shape_slot = particle_shape_block_create(1, 1, 1, 1, 1);
    shape->offsets[0] = {1, 2, 3};
    shape->velocities[0] = {0, 1, 0};
    shape->colours[0] = {0.5f, 0, 0, 1};
    shape->sizes[0] = {5, 6};
    shape->rectangles[0] = {0.1f, 0.2f, 0.3f, 0.4f};
    particle_params_clear_slots(params);
    // Equal ends leave nothing to chance: each spark starts at exactly 10 along its direction,
    // which lets the tests compare exact numbers.
    particle_params_set_speed_range(params, 10, 10);
    particle_params_set_emission_rate(params, 4);
}
GUEST_FUNCTION(sub_001EBB50, build_spark);

std::vector<Ptr<ParticleEmitterRecord>> emitter_records;

void note_record(Ptr<ParticleEmitterRecord> record) {
    emitter_records.push_back(record);
}
GUEST_FUNCTION(sub_001EBB60, note_record);

class ParticleTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        builds = 0;
        node_type_start_module();
        particle_emitter_register();
        particle_def_register(GuestText("spark"), build_spark);
    }

    static Ptr<ParticleEmitter> spawn(u32 count, Ptr<Particle> particles = nullptr) {
        return particle_emitter_spawn(GuestText("spark"), count, nullptr, particles);
    }

    // Moves the clock before evaluating, because the emitter is not handed the step and has to
    // take it from the clock.
    static void update(Ptr<ParticleEmitter> emitter, f32 seconds) {
        *frame_clock_seconds += seconds;
        typed_object_evaluate(emitter, nullptr, nullptr);
    }

    // A particle that is unborn or has died keeps its place in the array with a half width of 0,
    // so the width tells who lives.
    static s64 living(Ptr<ParticleEmitter> emitter) {
        return std::ranges::count_if(items(emitter->particles, emitter->particle_count),
                                     [](const Particle& particle) { return particle.half_width > 0; });
    }
};

TEST_F(ParticleTest, FindsKindsByName) {
    const s32 blocks = heap()->block_count;
    const std::string long_name(50, 'x');
    // Two names of the same letters, one with bytes above 0x7F, and one too long: only its first
    // 31 characters are kept, yet the full name must still find it.
    for (const std::string& name : {std::string("ab"), std::string("ba"), std::string("\xE9t\xE9"), long_name}) {
        const Ptr<ParticleDef> definition = particle_def_register(GuestText(name), build_spark);
        EXPECT_EQ(particle_def_find(GuestText(name)), definition);
        EXPECT_EQ(definition->name, name.substr(0, 31));
    }
    // With "spark" from SetUp and the four above, these make eleven kinds, and the table has to
    // hold them all.
    for (int i = 0; i < 6; ++i) {
        particle_def_register(GuestText(std::to_string(i)), build_spark);
    }
    EXPECT_EQ(*particle_definition_capacity, 20u);
    EXPECT_FALSE(particle_def_find(GuestText("abc")));
    // Taking out the last kind frees the table and clears its pointer, which ends the loop before
    // another slot is read. Slots may be empty, so each is tested first.
    for (u32 i = 0; *particle_definitions; ++i) {
        if (const Ptr<ParticleDef> kind = (*particle_definitions)[i]) {
            particle_def_unregister(Ptr<char>::of(*kind->name));
        }
    }
    EXPECT_FALSE(*particle_definitions);
    EXPECT_EQ(*particle_definition_capacity, 0u);
    // Fewer blocks than at the start, because "spark" was already registered when they were
    // counted.
    EXPECT_LT(heap()->block_count, blocks);
}

TEST_F(ParticleTest, NotesWhichRatesCount) {
    const Ptr<ParticleParams> params = heap_new<ParticleParams>();
    // A bit that has nothing to do with the rates and must survive every call.
    params->flags = 0x100;
    const struct {
        f32 red, green, blue, alpha, width, height;
        u32 flags;
    } cases[] = {{2, 0, 3, 0, 0, 0, 0x115}, {-1, 0, 0, 0, 0, -0.5f, 0x130}, {0, 0, 0, 0, 0, 0, 0x100}};
    // The same params serve all cases, so bits must be cleared as well as set. Rising red and blue
    // give 0x15; falling red and height give 0x30 without any of the low bits; all zeros lead back
    // to 0x100.
    for (const auto& one : cases) {
        particle_params_set_colour_rates(params, one.red, one.green, one.blue, one.alpha);
        particle_params_set_size_rates(params, one.width, one.height);
        EXPECT_EQ(params->flags, one.flags);
    }
    particle_params_set_slot_values(params, 3, 7, {1, 2, 3, 4});
    // Slots run from 0 to 3. The two checks below see that the last slot and the emission rate
    // were not overwritten.
    particle_params_set_acceleration(params, 4, 1, 2, 3);  // there is no such slot
    EXPECT_EQ(params->behaviours[3].values[3], 4);
    EXPECT_EQ(params->emission_rate, 0);

    const Ptr<ParticleShapeBlock> shape = particle_shape_block_create(0, 2, 0, 1, 0);
    EXPECT_FALSE(shape->offsets);
    // The arrays follow a header of 40 bytes: two velocities of 12 bytes each put the sizes at 40
    // + 24 = 64, and an array with no entries gets a null pointer.
    EXPECT_EQ(shape->velocities.address, shape.address + 40);
    EXPECT_EQ(shape->sizes.address, shape.address + 64);
    // In 32 bits 0x80000000 times 12 wraps to 0, which would pass for a tiny block, so such counts
    // must give null.
    EXPECT_FALSE(particle_shape_block_create(0x8000'0000, 0, 0, 0, 0x8000'0000));
}

TEST_F(ParticleTest, EmittersShareWhatTheirKindBuilds) {
    EXPECT_FALSE(spawn(0));
    EXPECT_FALSE(particle_emitter_spawn(GuestText("unknown"), 5, nullptr, nullptr));
    const s32 blocks = heap()->block_count;
    const Ptr<Particle> own_particles = heap_new<Particle>(2);
    for (int round = 1; round <= 2; ++round) {
        const Ptr<ParticleEmitter> first = spawn(3), second = spawn(2, own_particles);
        // Two emitters cost one build. When both are gone the shape goes too, so the second round
        // has to build again.
        EXPECT_EQ(builds, round);
        EXPECT_EQ(second->particles, own_particles);
        EXPECT_EQ(own_particles->velocity.y, 10);
        EXPECT_EQ(own_particles->second_corner.y, 0.2f);
        // The start values are filled in at once, but without a width the particle is not alive
        // yet.
        EXPECT_EQ(own_particles->half_width, 0);
        typed_object_destroy(first);
        typed_object_destroy(second);
        // The one block left is own_particles: an emitter does not free particles that it was
        // given.
        EXPECT_EQ(heap()->block_count, blocks + 1);
    }
}

TEST_F(ParticleTest, ControlValuesGoToTheirHandlers) {
    const Ptr<ParticleEmitter> emitter = spawn(1);
    particle_emitter_set_control(emitter, 7);
    EXPECT_EQ(particle_emitter_get_control(emitter), 7u);
    EXPECT_EQ(emitter->control, 7u);
}

TEST_F(ParticleTest, ParticlesMoveFadeAndRunOut) {
    const Ptr<ParticleEmitter> emitter = spawn(3);
    const auto params = Ptr<ParticleParams>::of(emitter->params);
    particle_params_set_acceleration(params, 0, 0, -10, 0);
    particle_params_set_colour_rates(params, 2, 0, 0, -1);
    update(emitter, 1);
    EXPECT_EQ(living(emitter), 0);
    particle_emitter_start(emitter);
    // A power of two, so that the sums below are exact and can be compared with EXPECT_EQ.
    const f32 step = 1 / 32.0f;
    for (int i = 0; i < 8; ++i) {
        update(emitter, step);
    }
    // Eight steps are a quarter of a second, which at 4 a second is just one particle.
    EXPECT_EQ(living(emitter), 1);  // 4 in a second
    update(emitter, step);
    const Particle& first = emitter->particles[0];
    EXPECT_EQ(first.velocity.y, 10 - 10 * step);
    // The velocity changes first and the new one moves the particle: 10 - 10/32 = 9.6875, then 2 +
    // 9.6875/32.
    EXPECT_EQ(first.position.y, 2 + first.velocity.y * step);
    EXPECT_EQ(first.colour.x, 0.5f + 2 * step);
    // Alpha is 1 - 1/32, times 255 is 247 or 0xF7; red is 0.5625, times 255 is 143 or 0x8F.
    // Fractions are cut off.
    EXPECT_EQ(first.drawn_colour, 0xF78F0000u);
    for (int i = 0; i < 80; ++i) {
        update(emitter, step);
    }
    EXPECT_EQ(living(emitter), 3);  // there are no more
    particle_emitter_stop(emitter);
    // Alpha falls by 1 a second, so 32 steps are enough to outlast the youngest particle.
    for (int i = 0; i < 32; ++i) {
        update(emitter, step);
    }
    EXPECT_EQ(living(emitter), 0);
}

TEST_F(ParticleTest, BurstsGoOffAtOnce) {
    mesh_panel_register_type();
    const GuestText kind("burst"), no_texture("");
    burst_kind_register(kind, particle_burst_build);
    Ptr<ParticleEmitter> emitter;
    const Ptr<MeshPanelNode> panel = burst_panel_create(kind, no_texture, emitter);
    const Ptr<SceneFrame> room = scene_frame_create(GuestText("room"), 0, sizeof(SceneFrame));
    update(emitter, 0.02f);
    EXPECT_EQ(living(emitter), 0);
    for (int i = 0; i < 2; ++i) {
        burst_panel_fire(panel, emitter, room, {1, 2, 3});
        // Firing clears what is left of the burst before; the new particles only appear with the
        // next update.
        EXPECT_EQ(living(emitter), 0);
        update(emitter, 0.02f);
        EXPECT_EQ(living(emitter), burst_particle_count);
    }
}

TEST_F(ParticleTest, DefinitionFilesMakeEmitters) {
    // The object section hands its parent on, so the particles inside it receive the object given
    // to grammar_parse_file.
    particle_type_add_grammar(grammar_section_add(nullptr, GuestText("object"), grammar_pass_parent, nullptr));
    mesh_panel_register_type();
    emitter_records.clear();
    *emitter_record_created = note_record;
    // Good lines are mixed with ones that must change nothing: offset 2 of two, velocity -1, an
    // offset with too few numbers, behaviour kind 8, behaviour slot 4 and an unknown choice. The
    // second section repeats the name of the first.
    std::string file = R"(
        object
        {
            particles
            {
                name(smoke)
                colours(1)
                offsets(2)
                colour(0, 0.5, 0, 0, 1)
                offset(1, 7, 8, 9)
                offset(2, 7, 8, 9)
                velocity(-1, 7, 8, 9)
                offset(0, 7)
                emitter
                {
                    count(4)
                    speed(3, 5)
                    turned(1)
                    behaviour(1, 5, 0, 0, 0, 1, 2, 3, 4)
                    behaviour(2, 8, 0, 0, 0, 1, 2, 3, 4)
                    behaviour(4, 1, 0, 0, 0, 1, 2, 3, 4)
                    choice1(c10)
                    choice1(unknown)
                    preset2(p3)
                }
            }
            particles
            {
                name(smoke)
            }
        })";
    std::ranges::replace(file, '\n', '\r');  // which is what ends a line
    write("data/smoke.txt", file);
    // Only a value to recognise again in the records; there is no object at this address.
    const Ptr<ObjectTypeDef> object{0x1234u};
    grammar_parse_file(GuestText("data/smoke.txt"), object);

    ASSERT_EQ(*particle_type_count, 2);
    const Ptr<ParticleTypeRecord> type = particle_types[0];
    EXPECT_STREQ(type->name, "smoke");
    // A name already in use does not lose the second type: it is kept under a different name.
    EXPECT_STRNE(particle_types[1]->name, "smoke");
    EXPECT_EQ(type->shape->offsets[1].z, 9);
    EXPECT_EQ(type->shape->offsets[0].x, 0);

    ASSERT_EQ(emitter_records.size(), 1u);
    const Ptr<ParticleEmitterRecord> record = emitter_records[0], copy = particle_emitter_record_clone(record);
    EXPECT_EQ(particle_emitter_record_get_definition(copy), object);
    // The unknown choice after c10 has not replaced it.
    EXPECT_EQ(record->choices[0], 4u);
    EXPECT_EQ(record->presets[1], 2u);
    const GuestLocal<Ptr<MeshPanelNode>> panel;
    particle_emitter_record_create_panel(record, panel);
    particle_emitter_record_build(record);
    particle_emitter_record_build(copy);
    ASSERT_TRUE(record->emitter);
    EXPECT_EQ((*panel)->handler, record->emitter);
    // The emitter works directly in the panel's sprites, with no particles of its own.
    EXPECT_EQ(record->emitter->particles.address, (*panel)->sprites.address);
    EXPECT_EQ(type->use_count, 2);
    const ParticleParams& params = record->emitter->params;
    EXPECT_EQ(params.speed_range, 2);
    // The file gives 1, 2, 3, 4, but the last number is stored first.
    EXPECT_EQ(params.behaviours[1].values[0], 4);
    EXPECT_EQ(params.behaviours[1].values[1], 1);
    EXPECT_EQ(params.behaviours[2].kind, 0);
    EXPECT_TRUE(record->emitter->is_emitting);

    // Both records were built and hold the type, so only the second release takes away the kind
    // and its type.
    particle_emitter_record_release(record);
    EXPECT_TRUE(particle_def_find(GuestText("smoke")));
    particle_emitter_record_release(copy);
    EXPECT_FALSE(particle_def_find(GuestText("smoke")));
    EXPECT_EQ(*particle_type_count, 1);
    particle_type_destroy_all();
    EXPECT_EQ(*particle_type_count, 0);
}

TEST_F(ParticleTest, TheWayOfAnEmitterIsSpreadWithParticles) {
    spread_particles_create();
    for (const int pictures_in_second : {30, 60, 240}) {
        // As many pictures as fit in a sixth of a second: 5, 10 or 40. Every move thus lasts
        // equally long.
        const int pictures = pictures_in_second / 6;
        const auto owner = heap_new<ElementArrayNode>();
        const auto emitter = particle_emitter_spawn(spread_particle_name, 50, owner, nullptr);
        Mat4 world = identity;
        world.translation() = {1000, 0, 0};
        const auto move = [&](f32 way) {
            for (int i = 0; i < pictures; ++i) {
                pass_picture(1.0 / pictures_in_second);
                world.translation().x += way / static_cast<f32>(pictures);
                typed_object_evaluate(emitter, nullptr, &world);
            }
            return living(emitter);
        };
        EXPECT_EQ(move(0), 0) << "it has only been put there";
        // About one particle for each 30 units. At 240 pictures a second a single step is only
        // 4.125, so the way left over must be carried from picture to picture.
        EXPECT_NEAR(move(5.5f * 30), 5, 1) << pictures_in_second;
        EXPECT_NEAR(move(0), 5, 1) << "they fade within a second, not at once";
        EXPECT_GT(emitter->particles->drawn_colour, 0x80000000u);
    }
}

}  // namespace
