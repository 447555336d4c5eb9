// Makes and fills the lists.
#include "title/drawing/stage_list.h"

#include "title/system/heap.h"

namespace title {

// Keeps a part's vertex format together with a texture transform for each stage, which are put in
// one at a time.
GUEST_FUNCTION(sub_00185240, stage_list_create);
Ptr<StageList> stage_list_create(u32 format) {
    const Ptr<StageList> list = heap_new<StageList>();
    if (list) {
        list->format = format;
    }
    return list;
}

GUEST_FUNCTION(sub_00185260, stage_list_set_stage);
void stage_list_set_stage(Ptr<StageList> list, u32 stage, Ptr<TexCoordLayer> transform) {
    if (stage < StageList::stage_limit) {
        list->stages[stage] = transform;
        // Gaps count too: setting only stage 2 of an empty list gives 3.
        list->count = std::max(list->count, stage + 1);
    }
}

}  // namespace title
