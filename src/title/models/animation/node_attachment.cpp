// Swords, hats and lanterns: frames that a bone carries.
#include "title/models/animation/node_attachment.h"

#include <algorithm>

#include "title/files/resource_cache.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/animation/transform_track.h"
#include "title/models/model_system.h"
#include "title/scene/scene_frame.h"
#include "title/system/frame_clock.h"

namespace title {

namespace {

// Places a scene frame by a node of a skeleton. While the attachment has movement tracks, up to
// four of them are blended from the newest to the oldest, and the result stands in for the frame's
// local matrix; otherwise the local matrix of the parent link is used. Either one is multiplied by
// the node's matrix and then by the parent's world matrix, once for the current and once for the
// previous world.
constexpr u32 track_limit = 4;  // that are blended

/// How much a track covers of the older ones.
f32 weight_of(const PoseAnimation& animation) {
    const f32 passed = *frame_clock_seconds - animation.start_time;
    // A fade time of 0 gives full weight at the start without reaching the division. One second
    // into a fade of 4 seconds gives 0.25.
    return passed >= animation.fade_time ? 1 : passed / animation.fade_time;
}

/// Blends the tracks that play, and shows or hides the frame as the newest one says.
Mat4 blend_tracks(const NodeAttachment& attachment, Ptr<SceneFrame> frame) {
    Mat4 sum{}, place{};
    // The sums below touch only x, y and z of each row, so the corner element has to be set by
    // hand.
    sum.rows[3].w = 1;
    const auto add = [&](f32 share) {
        for (int i = 0; i < 4; ++i) {
            sum.axis(i) += place.axis(i) * share;
        }
    };
    // What the newer tracks leave over. A newest track at weight 0.25 takes 0.25; if the next one
    // has fully faded in, it takes 0.75 and the loop ends.
    f32 rest = 1;
    u32 count = 0;
    // The list is closed by a node without an owner, which ends the walk.
    for (auto node = attachment.head.next; node->owner && rest > 0 && count < track_limit; node = node->next) {
        const auto animation = node->owner.as<PoseAnimation>();
        const ResourceUse<TrackResource> file(animation->file);
        if (!file || !file->track || file->track->key_count == 0) {
            // A track that is not ready uses up neither a share nor one of the four places.
            continue;
        }
        KeyBlend keys;
        anim_play_record_get_keys(animation, file->track->key_count, keys);
        // Has to come before the blend, which would otherwise mix the two sides of a cut.
        packed_track_hold_at_cut(file->track, keys);
        packed_track_blend(file->track, keys, place);
        const f32 share = weight_of(*animation) * rest;
        add(share);
        rest -= share;
        ++count;
        if (node == attachment.head.next && file->visibility) {
            scene_frame_set_visible(frame, file->visibility[keys.keys[0]]);
        }
    }
    // `place` still holds the last track that was blended. Shares of 0.25 and 0.45 leave 0.3,
    // which raises the second to 0.75 and the sum to 1.
    add(rest);  // the oldest takes all that is left; others may still be loading
    return sum;
}

}  // namespace

GUEST_FUNCTION(sub_00172660, node_attachment_create);
Ptr<NodeAttachment> node_attachment_create(Ptr<PoseObject> pose, s32 node) {
    const auto attachment =
        typed_object_create(static_cast<u16>(*node_attachment_type), sizeof(NodeAttachment)).as<NodeAttachment>();
    if (attachment) {
        attachment->pose = pose;
        attachment->node = node;
    }
    return attachment;
}

GUEST_FUNCTION(sub_00172230, node_attachment_update_frame);
bool node_attachment_update_frame(Ptr<NodeAttachment> attachment, Ptr<SceneFrame> frame) {
    const Ptr<ParentLink> link = frame->parent_link();
    const SceneFrame& parent = *link->frame;
    // The lowest bit of `current` picks one of two matrices, and its inverse picks the other.
    Mat4 &world = frame->worlds[frame->current & 1], &previous_world = frame->worlds[~frame->current & 1];
    Mat4 node;
    if (attachment->head.next->owner) {
        const Mat4 place = blend_tracks(*attachment, frame);
        pose_object_get_node_matrix(attachment->pose, attachment->node, node);
        world = place * node * parent.world();
        previous_world = place * node * parent.previous_world();
        link->flags &= static_cast<u16>(~SceneLink::is_identity);
    } else {
        pose_object_get_skinning_matrix(attachment->pose, attachment->node, node);
        const bool has_moved = link->stamp == *frame_stamp;  // on its node
        world = link->locals[link->current & 1] * node * parent.world();
        // If the link was stamped in this frame, the flipped bit picks its other local matrix as
        // the previous one. Otherwise the current one serves for both, and only the node and the
        // parent add movement.
        previous_world = link->locals[(link->current ^ u32{has_moved}) & 1] * node * parent.previous_world();
    }
    return true;
}

GUEST_FUNCTION(sub_00172680, node_attachment_get_last_key);
u16 node_attachment_get_last_key(Ptr<PoseAnimation> animation) {
    const ResourceUse<TrackResource> file(animation->file);
    // While no track is loaded the last key is reported as unknown, not as 0.
    return file && file->track ? static_cast<u16>(file->track->key_count - 1) : anim_play_unknown_frame;
}

}  // namespace title
