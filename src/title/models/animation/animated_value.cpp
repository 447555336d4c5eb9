// Tells the title about the type of animated values, and makes them where the game's own code is missing.
#include "title/models/animation/animated_value.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/scene/typed_object.h"
#include "title/system/heap.h"

namespace title {

constexpr Ptr<u32> animated_value_type{0x373CF0};  // type of the typed objects that are animated values

GUEST_FUNCTION(sub_001805F0, animated_value_register);
void animated_value_register() {
    *animated_value_type =
        typed_object_register_type({.evaluate = animated_value_evaluate, .release_object = animated_value_release});
}

/// An animated value with the words that it was given. What they do to a panel, only the game knows.
struct PlainAnimatedValue : AnimatedValue {
    Ptr<AnimatedValueSettings> settings;  // owned
};

/// The panel keeps its elements: later settings do not tell how many there are.
static void configure(Ptr<TypedObject> object, Ptr<const AnimatedValueSettings> settings) {
    std::ranges::copy(settings->values, object.as<PlainAnimatedValue>()->settings->values);
}
GUEST_SUBSTITUTE(sub_001808E0, configure);

static Ptr<TypedObject> create(Ptr<const AnimatedValueSettings> settings) {
    const auto own_settings = heap_new<AnimatedValueSettings>();
    const u16 type = static_cast<u16>(*animated_value_type);
    const Ptr<TypedObject> value =
        own_settings ? typed_object_create_with_member(type, sizeof(PlainAnimatedValue)) : nullptr;
    if (!value) {
        heap_free(own_settings);
        return nullptr;
    }
    *own_settings = *settings;
    value.as<PlainAnimatedValue>()->settings = own_settings;
    return value;
}
GUEST_SUBSTITUTE(sub_00180640, create);

static void release(Ptr<TypedObject> object) {
    heap_free(object.as<PlainAnimatedValue>()->settings);
}
GUEST_SUBSTITUTE(sub_001805D0, release);

}  // namespace title
