// Carries a piece to its new square, shows how it takes another piece and decides whether the game is won or lost.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Move of a piece while it is carried out.
struct BoardMove {
    enum State : u8 {
        idle = 0,
        turning = 1,
        sliding = 2,
        turning_back = 3,
        attacking = 5,
        hitting = 6,
        returning = 7,
    };

    Vec3 start;  // centre of the square, in the world
    Vec3 target;
    Vec4 first_turn;  // axis and angle of the turn to the target
    Vec4 last_turn;   // axis and angle of the turn back to the side's own direction
    u8 to;            // square index
    u8 from;          // square index
    State state;
    u8 unknown_59[5];
    Mat4 carrier;  // place with which the piece is carried
    f32 speed;     // units or radians in a second
    f32 progress;  // units or radians of the present state
    Ptr<BoardPiece> piece;
    b8 has_arrived;   // the next phase may begin
    b8 has_hit;       // in state 6
    f32 sound_level;  // while the sound fades out; -1: it does not
    b8 moves_hero;    // the piece is the one in the hero's place
    b8 has_hit_second;
    Ptr<BoardPiece> second_hit_piece;  // behind the hero's piece when that is taken; may be null
    Ptr<ObjectSound> piece_voice;      // speaks first; null once it has ended
    Ptr<ObjectSound> square_voice;     // speaks next; null once it has ended
    u8 unknown_164[12];
};
static_assert(sizeof(BoardMove) == 176);

/// Squares from and to which a piece moves.
struct BoardRoute {
    u8 from;  // square index: row * 8 + column
    u8 to;    // square index
};
static_assert(sizeof(BoardRoute) == 2);

// Where the camera stands while a piece is taken, only the game's own code knows.

/// Builds the view from one point to another; its arguments are a guess.
inline constexpr Original<void(Mat4& out, const Vec3& eye, const Vec3& target)> board_puzzle_build_view{0x00056B60};

/// Points the camera at the piece that is being taken and the piece that takes it.
inline constexpr Original<void(Ptr<BoardPiece> captured, Ptr<BoardPiece> mover, bool takes_hero)>
    board_puzzle_show_capture{0x00060530};

/// The record for the next move: the first one that is free, or the first one.
Ptr<BoardMove> board_puzzle_free_move(BoardState& state);

/// Ends what is heard of all moves, and the order that is still being given. Nobody else does so once they are dropped.
void board_puzzle_silence_moves(BoardState& state);

/// Starts the move of a piece from one square index to another and sets the phase to 4.
void board_puzzle_move_start(Ptr<BoardState> state, u8 from, u8 to, Ptr<BoardMove> move);

/// Fades out all models of a taken piece's frame tree.
void board_puzzle_fade_out_piece(Ptr<SceneFrame> frame, f32 rate);

/// Turns, slides and, on an occupied square, fights with the moving piece for one frame, and ends the puzzle when it is
/// won or lost.
void board_puzzle_move_update(Ptr<BoardState> state, BoardMove& move);

}  // namespace title
