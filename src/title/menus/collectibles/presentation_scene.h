// Builds the small 3-D scene in which the collectibles screen shows cards, items and books.
#pragma once

#include "guest/guest.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

namespace PresentationSteps {
/// What a presentation does.
enum PresentationStep : s16 {
    opening = 0,
    camera_coming = 1,
    waiting = 2,
    asking_to_trade = 4,  // only the album asks
    asking_to_keep = 5,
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
    b8 is_created;
    Ptr<MultiPartModel> forward_animation;   // opens the first model, turns a page of the second forward
    Ptr<MultiPartModel> backward_animation;  // closes the first model, turns a page of the second back
};
static_assert(sizeof(PresentationModel) == 28);

/// Builds a scene in place of the last one: camera, lights and both models. The first model differs from presentation
/// to presentation; null leaves it out. Both are hidden until the presentation's steps show them.
void presentation_scene_build(Ptr<char> first_model_name, bool queued = true);

/// Creates the model whose pages turn while a presentation is open, loaded now or in the background.
void presentation_scene_create_second_model(Ptr<char> name, bool queued);

/// Creates the model that opens and closes a presentation, loaded now or in the background.
void presentation_scene_create_first_model(Ptr<char> name, bool queued);

/// Releases the pictures of the card presentation and returns to the second page; true when it also ended a spoken
/// line.
bool presentation_scene_end_cards();

/// Releases the models, lights, camera and names of the current presentation; does nothing without one.
void presentation_scene_release();

/// Builds the scene of one of seven presentation kinds without changing the screen's state.
void presentation_scene_open_kind(u32 kind, bool queued);

/// Opens the card album to look through it (card_album), or to show awarded_cards.
void presentation_scene_open_cards(CollectiblesState state);

/// Opens the marked presentation.
void presentation_scene_open_marked();

/// Opens the item detail presentation.
void presentation_scene_open_item_detail();

/// Opens the spell book and remembers the state before it.
void presentation_scene_open_row();

/// Opens the grid presentation.
void presentation_scene_open_grid();

inline constexpr Ptr<f32> presentation_camera_distance{0x32E928};                   // z of the camera
inline constexpr Ptr<Ptr<CameraNode>> presentation_camera{0x32E934};                // null: no presentation
inline constexpr Ptr<PresentationModel> first_presentation_model{held<0x32E938>};   // opens and closes
inline constexpr Ptr<PresentationModel> second_presentation_model{held<0x32E954>};  // its pages turn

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

// Of the camera, while the first model is closed and while it is open
inline constexpr Number closed_presentation_distance{0x2005D4, -184};
inline constexpr Number open_presentation_distance{0x2005D8, -104};

inline constexpr Text task_book_model_name{0x201030, "book"};

}  // namespace title
