// Builds the small 3-D scene in which the collectibles screen shows cards, items and books.
#pragma once

#include "guest/guest.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/records.h"

namespace title {

namespace PresentationSteps {
/// What a presentation does. The album asks its questions in the two steps without a name.
enum PresentationStep : s16 {
    opening = 0,
    camera_coming = 1,
    waiting = 2,
    turning_on = 6,
    turning_back = 7,
    closing = 8,
};
}  // namespace PresentationSteps
using PresentationSteps::PresentationStep;

namespace GridSteps {
enum GridStep : s16 {
    opening = 0,
    camera_coming = 1,
    waiting = 2,
    turning_on = 3,
    turning_back = 4,
    closing = 5,
};
}  // namespace GridSteps
using GridSteps::GridStep;

/// One of the two models of a presentation, with its two animations.
struct PresentationModel {
    Ptr<SceneFrame> frame;  // of the second model its only ModelInstance
    u8 unknown_4[8];
    Ptr<MultiPartModelDef> definition;  // owned
    bool is_created;
    Ptr<MultiPartModel> forward_animation;   // opens the first model, turns a page of the second forward
    Ptr<MultiPartModel> backward_animation;  // closes the first model, turns a page of the second back
};
static_assert(sizeof(PresentationModel) == 28);

inline constexpr Ptr<f32> presentation_camera_distance{0x32E928};  // z of the camera
inline constexpr Ptr<Ptr<LightNode>> presentation_ambient_light{0x32E92C};
inline constexpr Ptr<Ptr<LightNode>> presentation_direction_light{0x32E930};
inline constexpr Ptr<Ptr<CameraNode>> presentation_camera{0x32E934};          // null: no presentation
inline constexpr Ptr<PresentationModel> first_presentation_model{0x32E938};   // opens and closes
inline constexpr Ptr<PresentationModel> second_presentation_model{0x32E954};  // its pages turn

/// Selected card on the page of the album, 0 to 9.
inline constexpr Ptr<u8> album_slot{0x32E972};

inline constexpr Ptr<CollectiblesState> saved_collectibles_state{0x32E978};  // before the spell book was opened

/// Entry of a presentation, page of the card album.
inline constexpr Ptr<s16> selected_entry{0x330798};

inline constexpr Ptr<PresentationStep> presentation_step{0x33079A};
inline constexpr Ptr<s16> album_mode{0x33079C};  // 1: a card is traded
inline constexpr Ptr<s16> grid_page{0x3307A6};   // 0 to 5
inline constexpr Ptr<GridStep> grid_step{0x3307A8};
inline constexpr Ptr<Ptr<NameStringPool>> presentation_names{0x33091C};  // names of the presentation's objects

inline constexpr Ptr<const f32> presentation_page_y{0x2004C0};  // second extra word

/// As presentation_cover_x, for the two other drawables.
inline constexpr Ptr<const f32> presentation_page_x{0x2004C4};

inline constexpr Ptr<const f32> presentation_cover_y{0x200534};  // second extra word
inline constexpr Ptr<const f32> presentation_cover_x{0x200538};  // first extra word of the drawable's frame

/// Presentation_camera_distance while the first model is closed.
inline constexpr Ptr<const f32> closed_presentation_distance{0x2005D4};

/// Presentation_camera_distance while it is open.
inline constexpr Ptr<const f32> open_presentation_distance{0x2005D8};

/// Creates the model whose pages turn while a presentation is open, loaded now or in the background.
inline constexpr Original<void(Ptr<char> name, bool queued)> presentation_scene_create_second_model{0x00033610};

/// Creates the model that opens and closes a presentation, loaded now or in the background.
inline constexpr Original<void(Ptr<char> name, bool queued)> presentation_scene_create_first_model{0x000337D0};

/// Releases the pictures of the card presentation and returns to the second page; true when it also ended a spoken
/// line.
inline constexpr Original<bool()> presentation_scene_end_cards{0x00033B60};

/// Releases the models, lights, camera and names of the current presentation; does nothing without one.
inline constexpr Original<void()> presentation_scene_release{0x00033C50};

/// Builds the scene of one of seven presentation kinds without changing the screen's state.
inline constexpr Original<void(u32 kind, bool queued)> presentation_scene_open_kind{0x00037C80};

/// Opens the card album for the card presentation (screen state 6) or the award presentation (14).
inline constexpr Original<void(CollectiblesState state)> presentation_scene_open_cards{0x000380B0};

/// Opens the marked presentation (screen state 7).
inline constexpr Original<void()> presentation_scene_open_marked{0x00039AE0};

/// Opens the item detail presentation (screen state 10).
inline constexpr Original<void()> presentation_scene_open_item_detail{0x0003A640};

/// Opens the row presentation (screen state 9) and remembers the state before it.
inline constexpr Original<void()> presentation_scene_open_row{0x0003AE40};

/// Opens the grid presentation (screen state 8).
inline constexpr Original<void()> presentation_scene_open_grid{0x0003B1B0};

}  // namespace title
