// What the particles of a frame cost.
#include <benchmark/benchmark.h>

#include "start_title.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

void MovingParticles(benchmark::State& state) {
    constexpr u32 count = 2000;
    start_title();
    const Ptr<ParticleDef> definition = heap_new<ParticleDef>();
    const Ptr<ParticleEmitter> emitter = heap_new<ParticleEmitter>();
    emitter->definition = definition;
    emitter->particles = heap_new<Particle>(count);
    emitter->particle_count = count;
    particle_params_set_acceleration(Ptr<ParticleParams>::of(emitter->params), 0, 0, -10, 0);
    for (Particle& particle : items(emitter->particles, count)) {
        particle.half_width = particle.half_height = 1;
        particle.colour = {0.5f, 0.6f, 0.7f, 1};
    }
    // The step is 1/16 of a second, which binary floating point holds exactly.
    for (auto _ : state) {
        *frame_clock_seconds += 0.0625f;
        particle_emitter_update(emitter, nullptr, nullptr);
    }
    // Under an acceleration of -10 the first particle must have gained downward speed. If it has
    // not, the updates did not do their work and the time would mean nothing.
    if (emitter->particles->velocity.y >= 0) {
        state.SkipWithError("the particles do not fall");
    }
    // The particles go before the emitter, since their pointer is read from it.
    heap_free(emitter->particles);
    heap_free(emitter);
    heap_free(definition);
}
BENCHMARK(MovingParticles)->Unit(benchmark::kMicrosecond);

}  // namespace
