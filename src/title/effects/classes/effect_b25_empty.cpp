// An effect that shows nothing and knows no command.
#include "title/effects/classes/effect_b25_empty.h"

#include "title/effects/effect_class.h"

namespace title {

static Ptr<EffectB25> effect_b25_create(Ptr<char> name) {
    return effect_create<EffectB25>(name, effect_b25_node_type);
}
GUEST_FUNCTION(sub_0010E5F0, effect_b25_create)

}  // namespace title
