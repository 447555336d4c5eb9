// The effect itself shows nothing: it only says where the bolt comes from.
#include "title/effects/spells/lobbed_bolt_source.h"

#include "title/effects/effect_class.h"
#include "title/spells/bolt_slots.h"

namespace title {

// Passes a launch on to hero_aimed_slot_launch with a third of the requested speed and a fixed 1
// as its third argument. Creation stores this routine in the new effect, so a launch through the
// effect ends up here.
static void lobbed_bolt_source_launch(Ptr<LobbedBoltSource> effect, const Mat4* offset, u32 use_strength,
                                      AnyCallback hit_routine, u32 hit_argument, f32 speed) {
    // A requested speed of 30 goes on as about 10.
    constexpr Number speed_factor{0x1FB56C, 0.33333334};
    hero_aimed_slot_launch(effect, offset, 1, use_strength, hit_routine, hit_argument, speed * speed_factor);
}
GUEST_FUNCTION(sub_00118F40, lobbed_bolt_source_launch);

static Ptr<LobbedBoltSource> lobbed_bolt_source_create(Ptr<char> name) {
    const auto effect = effect_create<LobbedBoltSource>(name, lobbed_bolt_source_node_type);
    if (effect) {
        effect->launch = lobbed_bolt_source_launch;
    }
    return effect;
}
GUEST_FUNCTION(sub_00118F80, lobbed_bolt_source_create);

}  // namespace title
