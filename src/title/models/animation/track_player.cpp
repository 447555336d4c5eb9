// The tracks of a player lie in layers, the current one on top. Each takes its share of what those above it leave.
#include "title/models/animation/track_player.h"

#include <algorithm>

#include "title/files/resource_cache.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/transform_track.h"
#include "title/system/frame_clock.h"

namespace title {

namespace {

/// A layer's share of what is left.
f32 share_of(const AnimPlayRecord& member, bool is_last, f32 rest) {
    // The lowest layer takes all that is left, even in the middle of its fade, so that the shares
    // add up to 1.
    if (is_last || member.fade_time == 0) {
        return rest;
    }
    // A negative time is a fixed share instead of a fade: -0.25 takes 0.25, or the rest if that is
    // less.
    if (member.fade_time < 0) {
        return std::min(-member.fade_time, rest);
    }
    // With a fade of 0.5 seconds that began 0.2 seconds ago, the layer takes 0.4 of the rest and
    // leaves 0.6 of it to those below.
    return std::min((*frame_clock_seconds - member.start_time) / member.fade_time, 1.0f) * rest;
}

/// Blends all tracks that play and shows or hides the frame as the current one says.
Mat4 blend_tracks(const TrackPlayer& player, Ptr<SceneFrame> frame) {
    Mat4 sum{};
    f32 total = 0, rest = 1;
    // The list closes with its head, which has no owner. Once a layer has taken the whole rest,
    // the older ones below it are not looked at.
    for (Ptr<ListNode> node = player.head.next; node->owner && rest > 0; node = node->next) {
        const auto member = node->owner.as<FilePlayRecord>();
        const ResourceUse<TrackResource> file(member->file);
        // A track that is not loaded or has no keys takes no share, so the layers below it get
        // what it would have had.
        if (!file || !file->track || file->track->key_count == 0) {
            continue;
        }
        KeyBlend blend{};
        anim_play_record_get_keys(member, file->track->key_count, blend);
        packed_track_hold_at_cut(file->track, blend);
        Mat4 place;
        packed_track_blend(file->track, blend, place);

        const f32 share = share_of(*member, !node->next->owner, rest);
        for (int i = 0; i < 4; ++i) {
            sum.axis(i) += place.axis(i) * share;
        }
        total += share;
        rest -= share;
        const bool keeps_visibility = player.track_flags & TrackPlayer::keeps_visibility || !file->visibility;
        // Only the topmost layer decides, by the first of its two keys, since visibility cannot be
        // blended. While its track is not loaded, the frame stays as it was.
        if (node == player.head.next && !keeps_visibility) {
            scene_frame_set_visible(frame, file->visibility[std::min(blend.keys[0], file->track->key_count - 1u)]);
        }
    }
    // No track had a share, and the division below needs a total other than zero.
    if (total == 0) {
        return identity;
    }
    for (int i = 0; i < 4; ++i) {
        // Makes up for a lowest layer that was skipped: if the only share was 0.4, the sum is
        // scaled by 2.5 to full size.
        sum.axis(i) *= 1 / total;
    }
    // Set outright, so that the blended matrix keeps its translation row whatever the shares were.
    sum.rows[3].w = 1;
    return sum;
}

}  // namespace

GUEST_FUNCTION(sub_00181AB0, track_player_update);
bool track_player_update(Ptr<TrackPlayer> player, Ptr<SceneFrame> frame) {
    const Mat4 place = blend_tracks(*player, frame);
    const Ptr<ParentLink> link = frame->parent_link();
    const SceneFrame& parent = *link->frame;
    const bool is_in_world = player->track_flags & TrackPlayer::places_in_world;
    // Both the frame and its link keep two matrices and switch between them by the lowest bit,
    // each with a counter of its own.
    const u32 current = frame->current & 1, current_local = link->current & 1;
    frame->worlds[current] = is_in_world ? place : place * parent.world();
    // The other slot combines the same new place with the parent's previous world, so the two
    // slots differ only by the movement of the parent.
    frame->worlds[current ^ 1] = is_in_world ? place : place * parent.previous_world();
    link->locals[current_local] = place;
    if (link->stamp == *frame_stamp) {
        link->locals[current_local ^ 1] = place;
    }
    // The link now holds a real place, so it may no longer pass for the identity.
    link->flags &= static_cast<u16>(~SceneLink::is_identity);
    return true;
}

GUEST_FUNCTION(sub_001819C0, track_player_create);
Ptr<TrackPlayer> track_player_create() {
    // The type number is filled in by transform_track_register, which has to run before the first
    // player is created.
    return typed_object_create(static_cast<u16>(*track_player_type), sizeof(TrackPlayer)).as<TrackPlayer>();
}

GUEST_FUNCTION(sub_001819E0, track_player_add_member);
Ptr<FilePlayRecord> track_player_add_member(Ptr<TypedObject> player, Ptr<char> name, ModelLoading loading) {
    const auto member = typed_instance_create(player, sizeof(FilePlayRecord)).as<FilePlayRecord>();
    if (member) {
        member->file = model_file_acquire(name, loading);
        // Remembers how the file was acquired, because track_player_release_member must give it
        // back in the matching way.
        member->flags |= loading == ModelLoading::suspended ? AnimPlayRecord::file_is_idle : 0;
    }
    return member;
}

GUEST_FUNCTION(sub_00181A80, track_player_last_key);
u16 track_player_last_key(Ptr<FilePlayRecord> member) {
    const ResourceUse<TrackResource> file(member->file);
    // A track without keys also gives 0xFFFF, as 0 - 1 wraps in sixteen bits.
    return file && file->track ? static_cast<u16>(file->track->key_count - 1) : anim_play_unknown_frame;
}

GUEST_FUNCTION(sub_00181A50, track_player_release_member);
void track_player_release_member(Ptr<FilePlayRecord> member) {
    if (member->flags & AnimPlayRecord::file_is_idle) {
        resource_release_idle(member->file);
    } else {
        resource_release(member->file);
    }
}

}  // namespace title
