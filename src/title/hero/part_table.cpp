// Switches the 56 named parts of the hero by one mask.
#include "title/hero/part_table.h"

#include "title/actors/actor_record.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/system/game_state.h"

namespace title {

// Keeps what the hero wears or holds as one mask: loading looks up an object for each table entry
// and hides it, and setting a mask shows the entries that share a bit with it. The other functions
// read or widen the stored mask, or drop the object pointers, so loading comes before any
// switching.
constexpr Array<HeroPart, 56> hero_parts{held<0x217740>};

static std::span<HeroPart> parts() {
    return hero_parts;
}

GUEST_FUNCTION(sub_0009C9D0, hero_part_table_load);
void hero_part_table_load() {
    for (HeroPart& part : parts()) {
        part.object = named_object_find_part(*hero_actor, Ptr<char>::of(part.suffix[0]));
        named_object_switch_off(part.object);
        part.is_on = false;
    }
    *hero_part_mask = 0;
}

GUEST_FUNCTION(sub_0009CA20, hero_part_table_set_mask);
void hero_part_table_set_mask(u32 mask) {
    for (HeroPart& part : parts()) {
        part.is_on = part.mask & mask;
        named_object_switch(part.object, part.is_on);
    }
    *hero_part_mask = mask;
}

void hero_part_table_add(HeroPart::Occasion occasion) {
    // Flight (0x2) is outside every_occasion and drops out unless it is added itself: 0x12 with
    // gripping gives 0x410.
    hero_part_table_set_mask((*hero_part_mask & HeroPart::every_occasion) | occasion);
}

GUEST_FUNCTION(sub_0009CA70, hero_part_table_get_mask);
u32 hero_part_table_get_mask() {
    return *hero_part_mask;
}

void hero_part_table_forget() {
    for (HeroPart& part : parts()) {
        part.object = nullptr;
        part.is_on = false;
    }
}

}  // namespace title
