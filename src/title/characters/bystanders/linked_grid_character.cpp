// Characters that are tied to a walk grid.
#include "title/characters/bystanders/linked_grid_character.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/files/file_path.h"
#include "title/models/multi_part_model.h"
#include "title/navigation/nav_grid.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

// Creates and releases the record of a character that has a grid for its action and, if a property
// names one, a second linked grid with an extra model.
GUEST_FUNCTION(sub_000B72F0, linked_grid_character_create);
void linked_grid_character_create(Ptr<ActorRecord> character) {
    const auto record = heap_new<LinkedGridCharacter>();
    character->controller = record;
    if (!record) {
        return;
    }
    record->action.data<LinkedGridData>().grid = character->state_grid;
    action_record_construct(character, record->action);

    const Ptr<char> name = named_object_text(character, linked_grid_property);
    // With a missing or empty name, neither the grid is looked up nor the model created.
    if (name && *name != '\0') {
        constexpr Text linked_grid_folder{0x2070D8, "models\\"};  // in which its extra model lies
        const FileFolder folder(linked_grid_folder);
        record->linked_grid = nav_grid_find(name);
        record->extra_model = multi_part_model_create_for_object(character, linked_grid_model);
    }
    // Kept for each character, linked or not, as it faces when created.
    record->start_direction = scene_frame_world(character->frame).axis(2);
}

GUEST_FUNCTION(sub_000B79C0, linked_grid_character_release);
void linked_grid_character_release(Ptr<ActorRecord> character) {
    const auto record = character->controller.as<LinkedGridCharacter>();
    if (!record) {
        return;
    }
    // Everything held by the record is given back before the record itself is freed; the
    // controller is then cleared, so a second release does nothing.
    character_model_release_body(character, record->action);
    multi_part_model_release(record->extra_model);
    heap_free(record);
    character->controller = nullptr;
}

}  // namespace title
