// Which lamps burn and which shadows fall in each cutscene.
#include "title/cutscenes/cutscene_light_table.h"

#include <algorithm>

#include "guest/format.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_level_changes.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_content.h"
#include "title/lights/light_table.h"
#include "title/objects/character_shadow.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/text_compare.h"
#include "title/text/text_layout.h"

namespace title {

namespace {

/// The bits of CutsceneLightEntry::flags.
struct Flags {
    u32 value;

    // The tests in this struct convert the masked bits to bool, so a nonzero result counts as true
    // whatever bit it sits in.
    bool names_frames() const { return value & 0x1; }
    bool has_no_shadow() const { return value & 0x2; }
    bool has_no_lights() const { return value & 0x4; }
    u32 light_argument() const { return value >> 3 & 1; }
    bool lists_include() const { return value & 0x10; }
    // True if at least one of bits 5 to 7 is set; which one it is only matters to number_format().
    bool is_numbered() const { return value & 0xE0; }
    Ptr<char> number_format() const {
        // The lowest set bit wins: bit 5, then bit 6, and the last format serves bit 7. For a base
        // name lamp and number 3 the results are lamp3, lamp03 and lamp-3.
        return value & 0x20 ? numbered_name_format : value & 0x40 ? Text{0x208AF4, "%s%02d"} : Text{0x208AEC, "%s-%d"};
    }
    bool has_bare_name() const { return value & 0x100; }
    bool is_always_group() const { return value & 0x200; }
    bool fits_everybody() const { return value & 0x400; }
    u32 first_number() const { return value >> 16 & 0xFF; }
    // The top byte holds one less than the count, so 0 means one name and 255 means 256.
    u32 number_count() const { return (value >> 24) + 1; }
    u32 step() const {
        constexpr u32 first_and_last = 15;
        const u32 nibble = value >> 12 & 0xF;
        // With 15 the step spans the whole range: first number 2 and count 5 give a step of 4, so
        // only 2 and 6 are visited. The lower limit of 1 is for a count of one, where a step of 0
        // would never end the loop in visit_names.
        return nibble == first_and_last ? std::max(number_count() - 1, 1u) : nibble + 1;
    }
};

bool is_listed(Ptr<u8> cutscenes) {
    constexpr u8 end = 255;
    // A null list has no members. The end mark is tested before the comparison, so a current
    // cutscene of -1, which becomes 255 as a byte, is never found.
    for (; cutscenes && *cutscenes != end; ++cutscenes) {
        if (*cutscenes == static_cast<u8>(*current_cutscene)) {
            return true;
        }
    }
    return false;
}

/// Whether a list leaves the present cutscene out.
bool leaves_out(Flags flags, Ptr<u8> cutscenes) {
    // A null list leaves nothing out. Otherwise a listed cutscene is left out, or with bit 4 an
    // unlisted one. A list that holds nothing but its end mark therefore leaves out every cutscene
    // with bit 4, and none without it.
    return cutscenes && flags.lists_include() != is_listed(cutscenes);
}

/// Calls `visit` with each name of an entry.
void visit_names(const CutsceneLightEntry& entry, auto visit) {
    const Flags flags{entry.flags};
    if (flags.has_bare_name()) {
        visit(entry.name);
    }
    if (!flags.is_numbered()) {
        return visit(entry.name);
    }
    // The step applies to the offset, not to the number itself: first number 10, count 6 and step
    // 2 give 10, 12 and 14.
    for (u32 i = 0; i < flags.number_count(); i += flags.step()) {
        visit(GuestText(format_message(flags.number_format(), {entry.name, flags.first_number() + i})));
    }
}

/// Thing whose lights are switched: a frame or an object.
struct Lit {
    Ptr<void> owner;
    bool is_frame;
};

bool is_staged(const Lit& lit) {
    // Without an episode nothing is staged, so only entries that fit everybody take effect. Frames
    // are compared with staged frames, objects with staged objects.
    return *current_episode && std::ranges::any_of(staged_frames(**current_episode), [&](Ptr<StagedFrame> staged) {
        return lit.owner == (lit.is_frame ? staged->frame.as<void>() : staged->object.as<void>());
    });
}

/// Looks at the things of an entry that take part in the present cutscene.
void visit_lit(const CutsceneLightEntry& entry, bool fits_everybody, auto visit) {
    const Ptr<SceneFrame> world = level_root_frame();
    bool is_frame = Flags{entry.flags}.names_frames();
    visit_names(entry, [&](Ptr<char> name) {
        Lit lit{nullptr, is_frame};
        if (is_frame) {
            lit.owner = world ? scene_frame_find(world, name, 0) : nullptr;
        } else {
            lit.owner = named_object_find(name);
        }
        // The actor test uses what the name itself found. It has to come before the lamp takes the
        // carrier's place below, because the carrier is what the episode may have staged, not its
        // lamp.
        if (!lit.owner || !(fits_everybody || is_staged(lit))) {
            return;
        }
        // One actor carries the lamp instead of being one.
        const auto object = is_frame ? nullptr : lit.owner.as<NamedObject>();
        if (object && *current_cutscene == 23 && text_equals(object->name, carrier_name)) {
            is_frame = true;
            lit = {scene_frame_find(object->frame, carried_lamp_name, 0), true};
        }
        // Checked again because the search for the lamp below the carrier may find nothing.
        if (lit.owner) {
            visit(lit);
        }
    });
}

void switch_shadow(const Lit& lit, bool on) {
    // The frame test must come first: only when it fails may the owner be read as a NamedObject.
    // Objects that are switched off are passed over in both directions.
    if (lit.is_frame || lit.owner.as<NamedObject>()->flags & NamedObject::switched_off) {
        return;
    }
    const auto object = lit.owner.as<NamedObject>();
    if (on) {
        character_shadow_add(nullptr, object, nullptr);
    } else {
        character_shadow_remove(nullptr, object, nullptr);
    }
}

constexpr Ptr<Ptr<CutsceneLightEntry>> current_cutscene_light{0x33F8F4};

/// Walks the table, with the cursor that the image keeps.
void visit_entries(auto visit) {
    // The cursor moves over entries without a name too, and stays on the last entry when the walk
    // is over.
    for (const CutsceneLightEntry& entry : cutscene_lights) {
        *current_cutscene_light = Ptr<const CutsceneLightEntry>::of(entry).as<CutsceneLightEntry>();
        if (entry.name) {
            visit(entry, Flags{entry.flags});
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_000CE390, cutscene_light_table_start);
void cutscene_light_table_start() {
    if (*current_cutscene == 3 || cutscene_takes_room_apart()) {
        return;
    }
    visit_entries([](const CutsceneLightEntry& entry, Flags flags) {
        const bool is_group = flags.is_always_group() || is_listed(entry.group_cutscenes);
        // Only groups are restarted here; the other entries wait for cutscene_light_table_switch.
        if (!is_group || flags.has_no_lights() || leaves_out(flags, entry.light_cutscenes)) {
            return;
        }
        visit_lit(entry, flags.fits_everybody(), [&](const Lit& lit) {
            // The first two calls undo an earlier hold and acquisition, the last two are those
            // that cutscene_light_table_switch(true) makes for a group, in the same order.
            light_table_follow(lit.owner);
            light_table_release(lit.owner);
            light_table_acquire(lit.owner, flags.light_argument(), lit.is_frame);
            light_table_hold(lit.owner);
        });
    });
}

GUEST_FUNCTION(sub_000CE680, cutscene_light_table_switch);
void cutscene_light_table_switch(bool on) {
    constexpr s32 without_shadows[] = {29, 30, 31, 32, 37, 40, 43};
    const bool has_shadows = std::ranges::find(without_shadows, *current_cutscene) == std::end(without_shadows);
    visit_entries([&](const CutsceneLightEntry& entry, Flags flags) {
        // This ends the entry altogether, so an entry whose lights do not count in this cutscene
        // does not switch its shadow either, whatever its shadow list says.
        if (flags.has_no_lights() || leaves_out(flags, entry.light_cutscenes)) {
            return;
        }
        const bool is_group = flags.is_always_group() || is_listed(entry.group_cutscenes);
        const bool has_shadow = has_shadows && !flags.has_no_shadow() && !leaves_out(flags, entry.shadow_cutscenes);
        // With more than one episode step, things that the current episode has not staged are
        // switched as well.
        visit_lit(entry, flags.fits_everybody() || *episode_step_count > 1, [&](const Lit& lit) {
            if (on) {
                light_table_acquire(lit.owner, flags.light_argument(), lit.is_frame);
                if (is_group) {
                    light_table_hold(lit.owner);
                }
            } else {
                // Takes back what the branch for `on` did; only groups were held, so only groups
                // are let go again.
                light_table_release(lit.owner);
                if (is_group) {
                    light_table_follow(lit.owner);
                }
            }
            if (has_shadow) {
                switch_shadow(lit, on);
            }
        });
    });
}

}  // namespace title
