// First routine of every frame in a cutscene level: starts the level's cutscene, sets each episode up and says when the
// level must change.
#pragma once

#include <vector>

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

namespace EpisodePhases {
enum EpisodePhase : u32 {
    start = 0,
    running = 1,
    over = 2,
    changing_level = 3,
};
}  // namespace EpisodePhases
using EpisodePhases::EpisodePhase;

/// One episode of a cutscene with its camera and placed objects.
struct EpisodeRecord {
    char name[64];               // of the file archive that is opened for the episode
    Ptr<CameraSequence> camera;  // freed and loaded again for each episode
    ListHead actors;             // of StagedFrame records
    u8 unknown_72[8];
};
static_assert(sizeof(EpisodeRecord) == 80);

namespace StagedKinds {
/// How something moves in an episode.
enum StagedKind : u32 {
    prop = 0,   // along a track
    view = 1,   // along a track; stays where the cutscene leaves it
    actor = 2,  // by its own skeleton
    face = 4,   // by its morph weights
};
}  // namespace StagedKinds
using StagedKinds::StagedKind;

/// Object that an episode has placed. More may follow.
struct StagedFrame {
    ListNode node;                // in its episode's list
    Ptr<TypedObject> attachment;  // moves the frame, as its transform hook or its morph weights; null: nothing does
    Ptr<SceneFrame> frame;        // what the episode places
    Ptr<NamedObject> object;      // that the frame belongs to; null for the view
    StagedKind kind;
    b8 has_place;  // the frame stands somewhere in the world, and returns there
    Mat4 place;    // in the world, kept while the frame is staged
};
static_assert(offsetof(StagedFrame, place) == 32);

/// What an episode has placed.
std::vector<Ptr<StagedFrame>> staged_frames(const EpisodeRecord& episode);

/// Gives the frame a transform hook or morph weights, by its kind; null takes them away.
void staged_frame_set_attachment(StagedFrame& staged, Ptr<TypedObject> attachment);

/// Puts all staged frames where the camera sequence moves them from, and keeps the places that they had.
void staged_frames_place(const EpisodeRecord& episode);

constexpr u32 episode_limit = 5;  // of a cutscene

/// Sets the current episode up: opening actions, staged objects, camera and sound stream; the phase becomes running.
void cutscene_episode_set_up();

/// Runs the episode phase machine first in each frame; false when the caller must change the level now.
bool cutscene_episode_phase_step();

inline constexpr Ptr<EpisodePhase> episode_phase{0x33F980};
inline constexpr Array<EpisodeRecord, 5> cutscene_episodes{0x33FD18};  // of the current cutscene
inline constexpr Ptr<Ptr<EpisodeRecord>> current_episode{0x33FED8};
inline constexpr Ptr<u32> current_episode_index{0x33FEE0};

/// Episodes of cutscene 40; an empty text ends them.
inline constexpr Array<const Ptr<char>, 5> chained_cutscene_names{0x21893C};

}  // namespace title
