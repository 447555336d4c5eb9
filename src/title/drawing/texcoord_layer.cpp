// Makes texture transforms.
#include "title/drawing/texcoord_layer.h"

#include "title/system/heap.h"

namespace title {

GUEST_FUNCTION(sub_00167370, texcoord_layer_create)
Ptr<TexCoordLayer> texcoord_layer_create(u32 mode) {
    const Ptr<TexCoordLayer> layer = heap_new<TexCoordLayer>();
    if (layer) {
        layer->mode = mode;
        layer->has_no_matrix = 1;
    }
    return layer;
}

GUEST_FUNCTION(sub_00167390, texcoord_layer_set_matrix)
void texcoord_layer_set_matrix(Ptr<TexCoordLayer> layer, const Mat4& matrix) {
    layer->matrix = matrix;
    layer->has_no_matrix = 0;
}

}  // namespace title
