// While a level is set up, models are loaded at once, later behind the game's back.
#include "title/models/multi_part_model.h"
#include "title/objects/named_objects.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_00142C90, multi_part_model_create_for_object);
Ptr<MultiPartModel> multi_part_model_create_for_object(Ptr<NamedObject> object, Ptr<char> name) {
    const ModelLoading loading = object->flags & NamedObject::frozen ? ModelLoading::suspended
                                 : *game_state == GameState::loading ? ModelLoading::now
                                                                     : ModelLoading::queued;
    return multi_part_model_create(Ptr<MultiPartModelDef>::of(object->models), name, loading);
}

}  // namespace title
