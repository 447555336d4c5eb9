// An animation stands between two of its keys. The pose of each key is built once and kept, for all skeletons that play
// the animation, until others push it out. Only where an animation lies on top, or gameplay turns bones, poses hold for
// one moment and one skeleton.
#include "title/models/animation/pose_blend.h"

#include <algorithm>

#include "title/files/resource_cache.h"
#include "title/maths/matrix.h"
#include "title/models/animation/animation_file.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/model_system.h"
#include "title/system/frame_clock.h"
#include "title/system/list_records.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Turns the running animations of one skeleton into a short list of poses with normalised weights.
// pose_blend_compute walks the animations from the newest to the oldest, gives those it can use a
// share of what is left, and asks PoseSource for the poses of their two keys. PoseSource searches
// the poses listed under the animation file or, when the pose depends on the moment, under the
// play record. On a miss it takes over the entry used longest ago and has pose_blend_build_pose
// fill it. The lists of entries are shared, so they are changed under pose_cache_lock.
constexpr u32 node_limit = SkeletonData::node_limit;
constexpr u32 any_key = 10000000;  // more than any animation has

/// What gameplay does to the bones at this moment.
struct Overrides {
    bool exist = false;
    bool is_overridden[node_limit];
    Mat4 matrices[node_limit];

    // The arrays hold node_limit entries, so count must not exceed that. Only the first count
    // flags are written, and a matrix only where its flag is set; readers have to test exist first
    // and then the flag.
    Overrides(Ptr<NodeOverride> nodes, u32 count) {
        for (u32 i = 0; nodes && i < count; ++i) {
            const NodeOverride& node = nodes[i];
            is_overridden[i] = !node.is_unused;
            if (!node.is_unused) {
                exist = true;
                matrices[i] = matrix_of(node);
            }
        }
    }

    static Mat4 matrix_of(const NodeOverride& node) {
        const Mat4 &now = node.matrices[node.current & 1], &before = node.matrices[~node.current & 1];
        // A matrix from an earlier tick has stood still since then, so there is nothing to blend.
        // One written in this tick moves in from the other slot: at a frame fraction of 0.25 the
        // result is 0.75 of the former matrix and 0.25 of the new one.
        if (node.stamp != *frame_stamp) {
            return now;
        }
        Mat4 blended;
        mat4_weighted_sum(blended, before, 1 - *frame_fraction, now, *frame_fraction);
        return blended;
    }
};

/// How much the animation on top covers of the others.
f32 weight_on_top(const PoseAnimation& animation) {
    const f64 passed = f64{*frame_clock_seconds} - animation.start_time, fade = animation.fade_time;
    if (fade >= 0) {
        return static_cast<f32>(passed < fade ? passed / fade : 1);
    }
    return static_cast<f32>((-fade - passed) / -fade);
}

/// The animation that lies over all others.
struct TopLayer {
    f32 weight;
    ResourceUse<AnimationData> animation;
    KeyBlend keys{};

    // The weight must stay declared before the animation, whose initialiser reads it to leave out
    // a layer that covers nothing. Scaling both key weights here lets pose_blend_build_pose read
    // the cover from their sum.
    explicit TopLayer(Ptr<PoseAnimation> record)
        : weight(record ? weight_on_top(*record) : 0), animation(weight > 0 ? record->file : nullptr) {
        if (animation) {
            anim_play_record_get_keys(record, any_key, keys);
            keys.weights[0] *= weight;
            keys.weights[1] *= weight;
        }
    }
};

/// How much a listed animation takes of what the newer ones leave.
f32 share_of(const PoseAnimation& animation, f32 rest) {
    const f64 passed = f64{*frame_clock_seconds} - animation.start_time, fade = animation.fade_time;
    // Here a negative fade time is no duration but a fixed share: -0.3 takes 0.3, or all of the
    // rest if less is left. A positive one grows with time: half a second into a fade of 2, with
    // 0.8 left, gives 0.2.
    if (fade < 0) {
        return std::min(-animation.fade_time, rest);
    }
    return passed >= fade ? rest : static_cast<f32>(std::max(passed, 0.0) / fade * rest);
}

/// The poses of one blend, which are looked up or built.
class PoseSource {
  public:
    PoseSource(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton)
        : skeleton_(skeleton), overrides_(pose->overrides, skeleton->node_count), top_(pose->top_animation) {}

    /// The pose of a key, for which the cache is locked.
    Ptr<PoseMatrix> get(PoseAnimation& record, Ptr<AnimationData> animation, u32 key) const {
        // With overrides or a top layer the matrices differ by skeleton and by frame, so such a
        // pose may only be found again through its own play record at the same frame time.
        const bool holds_for_moment = overrides_.exist || top_.animation;
        Ptr<PoseCacheEntry> entry = holds_for_moment ? find_moment(record, key) : find_key(*animation, key);
        if (!entry) {
            entry = reuse_oldest();
            entry->key = key;
            entry->time = *frame_clock_seconds;
            if (holds_for_moment) {
                entry->play_record = Ptr<PoseAnimation>::of(record);
                list_node_insert(record.cached_poses, entry->private_link, entry);
            } else {
                entry->animation = animation;
                list_node_insert(animation->cached_poses, entry->shared_link, entry);
            }
            title_lock_leave(*pose_cache_lock);
            pose_blend_build_pose(skeleton_, animation->tracks, key, top_.animation ? top_.animation->tracks : nullptr,
                                  &top_.keys, overrides_.exist ? overrides_.is_overridden : nullptr,
                                  overrides_.matrices, entry->pose.get());
            // The recency list below and the caller's lock scope both need the lock to be held
            // again.
            title_lock_enter(*pose_cache_lock);
        }
        ListNode& link = entry->recency_link;
        // Moving the entry to the front on a hit as well keeps the tail the one used longest ago,
        // which reuse_oldest relies on.
        list_node_unlink(link);
        list_node_insert(pose_cache_head->as_head(), link, entry);
        return entry->pose;
    }

  private:
    static Ptr<PoseCacheEntry> find_key(const AnimationData& animation, u32 key) {
        for (const Ptr<PoseCacheEntry> entry : records<PoseCacheEntry>(animation.cached_poses)) {
            if (entry->key == key) {
                return entry;
            }
        }
        return nullptr;
    }

    static Ptr<PoseCacheEntry> find_moment(const PoseAnimation& record, u32 key) {
        for (const Ptr<PoseCacheEntry> entry : records<PoseCacheEntry>(record.cached_poses)) {
            if (entry->key == key && entry->time == *frame_clock_seconds) {
                return entry;
            }
        }
        return nullptr;
    }

    /// Takes the entry that was used longest ago from its animation.
    static Ptr<PoseCacheEntry> reuse_oldest() {
        const auto entry = pose_cache_tail->previous.as<ListNode>()->owner.as<PoseCacheEntry>();
        // An entry must leave the list of its former owner, or that owner would still find it
        // under the new key. The null pointers mark it as being in neither list.
        if (entry->animation) {
            list_node_unlink(entry->shared_link);
            entry->animation = nullptr;
        }
        if (entry->play_record) {
            list_node_unlink(entry->private_link);
            entry->play_record = nullptr;
        }
        return entry;
    }

    Ptr<SkeletonData> skeleton_;
    Overrides overrides_;
    TopLayer top_;
};

void normalise_weights(PoseBlend& blend) {
    f32 total = 0;
    for (u32 i = 0; i < blend.count; ++i) {
        total += blend.weights[i];
    }
    // This happens when an animation has only just begun to fade in and nothing lies below it: its
    // share is 0, so its first key is shown in full. Otherwise weights of 0.15 and 0.05 become
    // 0.75 and 0.25.
    if (total == 0) {
        blend.weights[0] = 1;
        return;
    }
    for (u32 i = 0; i < blend.count; ++i) {
        blend.weights[i] /= total;
    }
}

}  // namespace

GUEST_FUNCTION(sub_00171170, pose_blend_compute);
void pose_blend_compute(Ptr<PoseObject> pose, Ptr<SkeletonData> skeleton, PoseBlend& blend) {
    const PoseSource source(pose, skeleton);
    blend.count = 0;
    f32 rest = 1;
    // Once a fully faded-in animation has taken the rest, older ones can add nothing and the walk
    // ends. The limit is tested once for two poses, so PoseBlend::limit has to be even.
    for (auto node = pose->head.next; node->owner && rest > 0 && blend.count < PoseBlend::limit; node = node->next) {
        const auto record = node->owner.as<PoseAnimation>();
        const ResourceUse<AnimationData> animation(record->file);
        // A skipped animation takes no share, which leaves its part to the older ones.
        if (!animation || (animation->flags & AnimationData::is_partial)) {
            continue;
        }
        KeyBlend keys;
        anim_play_record_get_keys(record, animation->key_count(), keys);
        const Ptr<PackedTransformTrack> place = animation->tracks[0];  // of who acts in a cutscene
        if (place) {
            packed_track_hold_at_cut(place, keys);
        }
        const f32 share = share_of(*record, rest);
        rest -= share;
        const TitleLockScope lock(*pose_cache_lock);
        for (int i = 0; i < 2; ++i, ++blend.count) {
            blend.poses[blend.count] = source.get(*record, animation, keys.keys[i]);
            blend.weights[blend.count] = keys.weights[i] * share;
        }
    }
    normalise_weights(blend);
}

GUEST_FUNCTION(sub_00170E10, pose_blend_build_pose);
void pose_blend_build_pose(Ptr<SkeletonData> skeleton, Ptr<Ptr<PackedTransformTrack>> tracks, u32 key,
                           Ptr<Ptr<PackedTransformTrack>> top_tracks, const KeyBlend* top_keys,
                           const bool* is_overridden, const Mat4* overrides, PoseMatrix* pose) {
    constexpr Number full_weight{0x205B5C, 0.999};
    Mat4 worlds[node_limit];
    for (u32 i = 0; i < skeleton->node_count; ++i) {
        // The order has to name a parent before its children, because a child reads its parent's
        // finished matrix from worlds.
        const u32 index = skeleton->order[i];
        const SkeletonNode& node = skeleton->nodes[index];

        // The turn against the rest position, and the place below the parent.
        Mat4 local = identity;
        local.translation() = node.local_bind.translation();
        const Ptr<PackedTransformTrack> top = top_tracks ? top_tracks[index] : nullptr;
        const f32 covered = top ? top_keys->weights[0] + top_keys->weights[1] : 0;
        // Above 0.999 the lower track would not show, so the work of evaluating it is spared and
        // its weight below becomes 0.
        const bool is_seen = covered <= full_weight;
        if (tracks[index] && is_seen) {
            packed_track_evaluate(tracks[index], key, local);
        }
        if (top) {
            Mat4 above;
            packed_track_blend(top, *top_keys, above);
            // The upper matrix already carries its key weights and so counts with 1. At a cover of
            // 0.4 it holds 0.4 of its pose, and the lower one adds the other 0.6.
            mat4_weighted_sum(local, above, 1, local, is_seen ? 1 - covered : 0);
        }

        Mat4& world = worlds[index];
        world = local * node.local_bind;
        // The product has also run the translation through the rest matrix. It is put back, since
        // local already holds the place below the parent.
        world.rows[3] = {local.rows[3].x, local.rows[3].y, local.rows[3].z, 1};
        if (node.parent >= 0) {
            world = world * worlds[node.parent];
        }
        // The override comes after the parent's matrix, so it acts in the space of the whole
        // skeleton, and children inherit it through worlds.
        if (is_overridden && is_overridden[index]) {
            mat4_multiply_rotation_in_place(world, overrides[index]);
            world.translation() += overrides[index].translation();
        }

        const Mat4 skinning = node.inverse_bind * world;
        const Vec3& place = skinning.translation();
        for (int row = 0; row < 3; ++row) {
            const Vec3& axis = skinning.axis(row);
            // The fourth column takes the translation: x in row 0, y in row 1, z in row 2.
            // Indexing from x needs the three members to lie in sequence.
            pose[index].rows[row] = {axis.x, axis.y, axis.z, (&place.x)[row]};
        }
    }
}

void pose_blend_forget_keys(AnimationData& animation) {
    const TitleLockScope lock(*pose_cache_lock);
    // Each pass unlinks the first entry until the list is empty. Entries stay in the recency list
    // for reuse, and the cleared pointer keeps reuse_oldest from unlinking them from a list that
    // is gone.
    while (const Ptr<ListNode> link = animation.cached_poses.first) {
        link->owner.as<PoseCacheEntry>()->animation = nullptr;
        list_node_unlink(*link);
    }
}

void pose_blend_forget_moments(PoseAnimation& animation) {
    const TitleLockScope lock(*pose_cache_lock);
    while (const Ptr<ListNode> link = animation.cached_poses.first) {
        link->owner.as<PoseCacheEntry>()->play_record = nullptr;
        list_node_unlink(*link);
    }
}

}  // namespace title
