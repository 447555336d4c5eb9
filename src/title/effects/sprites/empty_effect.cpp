// An effect that shows nothing and knows no command.
#include "title/effects/sprites/empty_effect.h"

#include "title/effects/effect_class.h"

namespace title {

static Ptr<EmptyEffect> empty_effect_create(Ptr<char> name) {
    return effect_create<EmptyEffect>(name, empty_effect_node_type);
}
GUEST_FUNCTION(sub_0010E5F0, empty_effect_create);

}  // namespace title
