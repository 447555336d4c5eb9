// Makes effects that are never drawn and only hold a place in the scene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates an effect that is never drawn and returns it.
Ptr<EffectObject> unseen_effect_create(Ptr<char> name);

void unseen_effect_register();
void unseen_effect_unregister();
void unused_effect_register();
void unused_effect_unregister();

}  // namespace title
