// Scene nodes that draw a few sprites with up to four textures.
#include "title/scene/mesh_panel.h"

#include <algorithm>

#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/files/resource_loader.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/typed_object.h"
#include "title/system/heap.h"

namespace title {

/// Makes the sprites of a node, which begin with what the definition gives.
static Ptr<u8> create_sprites(const ParticleNodeDesc& definition, u32 stride) {
    // The product is taken in 64 bits and capped, so that it can't wrap to a small size that the
    // copy below would overrun. 100,000,000 sprites of 44 bytes need 4,400,000,000 bytes, which
    // would wrap to 105,032,704.
    const u64 size = u64{definition.sprite_count} * stride;
    const Ptr<u8> sprites = heap_new<u8>(static_cast<u32>(std::min<u64>(size, 0xFFFFFFFF)));
    if (sprites && definition.sprites) {
        const Ptr<const u8> first_values = definition.sprites.as<const u8>();
        for (u32 i = 0; i < definition.sprite_count; ++i) {
            // Source sprites lie 44 bytes apart, the node's own stride bytes apart. With a stride
            // of 64, sprite 2 is read at byte 88 and written at byte 128, and its last 20 bytes
            // are not filled here.
            std::memcpy(&sprites[i * stride], &first_values[i * sizeof(Sprite)],
                        std::min<std::size_t>(stride, sizeof(Sprite)));
        }
    }
    return sprites;
}

constexpr Ptr<u32> mesh_panel_users{0x36CC14};

GUEST_FUNCTION(sub_0016A370, mesh_panel_register_type);
void mesh_panel_register_type() {
    if ((*mesh_panel_users)++ == 0) {
        sprite_batch_acquire();
        *mesh_panel_type = node_type_register({.draw = mesh_panel_draw, .destroy = mesh_panel_release});
    }
}

GUEST_FUNCTION(sub_00169E20, mesh_panel_create);
Ptr<MeshPanelNode> mesh_panel_create(Ptr<char> name, Ptr<ParticleNodeDesc> definition) {
    const auto node = scene_frame_create(name, *mesh_panel_type, sizeof(MeshPanelNode)).as<MeshPanelNode>();
    if (!node) {
        return nullptr;
    }
    std::ranges::copy(definition->textures, node->textures);
    // Comes after the copy because it replaces the first texture, with null if the name is empty.
    node->textures[0] = *definition->name ? resource_acquire(Ptr<char>::of(*definition->name)) : nullptr;
    node->material = definition->material;
    node->draw_flags = definition->draw_flags;
    node->stride = definition->stride ? definition->stride : sizeof(Sprite);
    node->sprite_count = definition->sprite_count;
    node->sprites = create_sprites(*definition, node->stride).as<Sprite>();
    node->sprite_list = buffer_record_create(node->sprite_count);
    return node;
}

GUEST_FUNCTION(sub_0016A220, mesh_panel_draw);
void mesh_panel_draw(Ptr<MeshPanelNode> node, const Mat4& matrix, bool deferred) {
    const bool is_see_through = node->material.destination_blend != 0;
    // An opaque panel is drawn in the direct call. A blended one is queued there and drawn in the
    // deferred call.
    if (!node->sprites || (deferred && !is_see_through)) {
        return;
    }
    if (!deferred && is_see_through) {
        draw_list_add(node, matrix);
        return;
    }

    const GuestLocal<Mat4> own_matrix(identity);
    if (node->handler) {
        // Runs before the world matrix is chosen, since the handler is given own_matrix, which
        // starts as identity.
        typed_object_evaluate(node->handler, node, &*own_matrix);
    }
    // Panels with in_world set ignore the matrix passed in; without a handler they use identity.
    render_set_world(node->draw_flags & SpriteFlag::in_world ? *own_matrix : matrix);
    {
        using Texture = ResourceUse<TextureRecord>;
        const Texture textures[]{Texture(node->textures[0]), Texture(node->textures[1]), Texture(node->textures[2]),
                                 Texture(node->textures[3])};
        // The array lives to the end of this block, so the four uses still stand while the
        // material is applied.
        std::ranges::copy(textures, node->material.textures);
        material_block_apply(node->material);
    }
    ++*drawn_model_count;
    sprite_batch_draw(node->sprite_list, node->sprites, node->draw_flags, node->stride);
}

GUEST_FUNCTION(sub_00169E00, mesh_panel_free_vertices);
void mesh_panel_free_vertices(Ptr<MeshPanelNode> node) {
    heap_free(node->sprites);
    // mesh_panel_draw takes null as nothing to draw, and mesh_panel_release calls this function
    // again later.
    node->sprites = nullptr;
}

GUEST_FUNCTION(sub_00169F30, mesh_panel_release);
void mesh_panel_release(Ptr<MeshPanelNode> node) {
    // Only this texture was acquired by mesh_panel_create, so only this one is released.
    resource_release(node->textures[0]);
    mesh_panel_free_vertices(node);
    buffer_record_destroy(node->sprite_list);
}

}  // namespace title
