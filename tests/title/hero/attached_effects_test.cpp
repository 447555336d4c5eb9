// The effects that the hero carries through a level.
#include "title/hero/attached_effects.h"

#include "support/level_objects.h"
#include "title/effects/effect_list.h"

using namespace title;

namespace {

using HeroEffectsTest = HeroTest;

// Gives the hero three parts named after him and switches what he carries off and on again. The
// parts with the suffixes for carried effects have to follow, while the hat keeps its flags at 0.
TEST_F(HeroEffectsTest, DoorsSwitchOffWhatHeCarries) {
    add_to_level(hero, make_text("hero"));
    const auto add = [&](Ptr<char> suffix) {
        const auto part = add_to_level(make_actor("part"), make_text("hero." + std::string(suffix.get())));
        // The effect serves as the part's frame and is returned, so that its flags can be read
        // directly.
        part->frame = heap_new<EffectObject>();
        return part->frame.as<EffectObject>();
    };
    const Ptr<EffectObject> first = add(carried_effect_1_suffix), last = add(carried_effect_8_suffix);
    const Ptr<EffectObject> hat = add(make_text("hat"));
    // Off comes first, so that the second pass has a set flag to clear.
    for (const bool off : {true, false}) {
        carried_effects_set_off(hero, off);
        EXPECT_EQ(first->effect_flags, u32{off});
        EXPECT_EQ(last->effect_flags, u32{off});
        EXPECT_EQ(hat->effect_flags, 0u);
    }
}

}  // namespace
