// Parts that are looked for anew in each pass, since models come and go.
#include "title/effects/screen/distorted_parts.h"

#include <algorithm>
#include <cstring>
#include <string>

#include "title/effects/screen/screen_distortion.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/log_once.h"
#include "title/system/text_compare.h"

namespace title {

// Keeps a table of parts, each known by its owner and name, that are drawn as distortions. The
// frame is never stored: every pass finds it again through find_part, which also frees entries
// whose owner is gone. Within a frame, distorted_part_update saves and changes the flags,
// distorted_part_restore puts them back, and distorted_part_queue hands over the parts.
static std::span<NamedPartEntry> all_entries() {
    return distorted_parts;
}

static bool is_for(NamedPartEntry& entry, Ptr<NamedObject> owner, Ptr<char> name) {
    // A freed entry keeps its old owner and name, so is_used has to be tested as well.
    return entry.is_used && entry.owner == owner && text_equals(entry.name, name);
}

static Ptr<SceneFrame> find_part(NamedPartEntry& entry) {
    entry.is_used = entry.is_used && entry.owner;  // who has gone with his level leaves the entry to others
    const Ptr<SceneFrame> root = entry.is_used ? entry.owner->frame : nullptr;
    return root ? scene_frame_find(root, Ptr<char>::of(*entry.name), 0) : nullptr;
}

GUEST_FUNCTION(sub_000EF850, distorted_part_reset);
void distorted_part_reset() {
    for (NamedPartEntry& entry : all_entries()) {
        entry.is_used = 0;
    }
}

GUEST_FUNCTION(sub_000EF880, distorted_part_add);
void distorted_part_add(Ptr<NamedObject> owner, Ptr<char> name) {
    const auto entries = all_entries();
    const auto free = std::ranges::find(entries, 0, &NamedPartEntry::is_used);
    // A second entry for the same part would save flags the first had already changed, and restore
    // them last.
    const bool is_known = std::ranges::any_of(entries, [=](auto& entry) { return is_for(entry, owner, name); });
    // 31 characters and the closing zero just fit. sizeof does not read the entry, so a full table
    // does no harm here.
    if (std::strlen(&*name) >= sizeof(free->name)) {
        log_once(std::string("[EFFECT] a part's name is too long to distort it: ") + name.get());
    } else if (owner && free != entries.end() && !is_known) {
        *free = {.is_used = 1, .owner = owner};
        // Follows the assignment, which clears the name.
        std::strcpy(free->name, &*name);
    }
}

GUEST_FUNCTION(sub_000EF8E0, distorted_part_remove);
void distorted_part_remove(Ptr<NamedObject> owner, Ptr<char> name) {
    for (NamedPartEntry& entry : all_entries()) {
        if (is_for(entry, owner, name)) {
            entry.is_used = 0;
        }
    }
}

GUEST_FUNCTION(sub_000EF930, distorted_part_update);
void distorted_part_update() {
    for (NamedPartEntry& entry : all_entries()) {
        if (const Ptr<SceneFrame> part = find_part(entry)) {
            // Has to precede both changes; a second update without a restore would save the
            // changed flags.
            entry.frame_flags = part->flags;
            entry.is_changed = 1;
            part->set(SceneFrame::casts_shadow, false);
            part->set(SceneFrame::not_listed, true);
        }
    }
}

GUEST_FUNCTION(sub_000EF990, distorted_part_restore);
void distorted_part_restore() {
    for (NamedPartEntry& entry : all_entries()) {
        const Ptr<SceneFrame> part = entry.is_changed ? find_part(entry) : nullptr;
        if (part) {
            part->flags = entry.frame_flags;
        }
        // Cleared even if the part was not found, so that old flags never reach a later one.
        entry.is_changed = 0;
    }
}

GUEST_FUNCTION(sub_000EF9E0, distorted_part_queue);
void distorted_part_queue() {
    for (NamedPartEntry& entry : all_entries()) {
        const Ptr<SceneFrame> part = find_part(entry);
        // A hidden owner takes his parts along.
        if (part && !entry.owner->frame->is(SceneFrame::hidden)) {
            screen_distortion_queue_frame(part);
        }
    }
}

}  // namespace title
