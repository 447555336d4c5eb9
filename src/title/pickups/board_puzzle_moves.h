// Carries a piece to its new square, shows how it takes another piece and decides whether the game is won or lost.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds a view matrix from a point and angles for the capture camera; its arguments are a guess.
inline constexpr Original<void(Mat4& out, const Vec3& point, const Vec3& angles)> board_puzzle_build_view{0x00056B60};

/// Points the camera at the piece that is being taken and the piece that takes it.
inline constexpr Original<void(Ptr<BoardPiece> captured, Ptr<BoardPiece> mover, bool is_piece_9)>
    board_puzzle_show_capture{0x00060530};

/// Starts the move of a piece from one square index to another and sets the phase to 4.
inline constexpr Original<void(Ptr<BoardState> state, u8 from, u8 to, Ptr<BoardMove> move)> board_puzzle_move_start{
    0x00060E40};

/// Fades out all models of a taken piece's frame tree.
inline constexpr Original<void(Ptr<SceneFrame> frame, f32 rate)> board_puzzle_fade_out_piece{0x000611B0};

/// Turns, slides and, on an occupied square, fights with the moving piece for one frame, and ends the puzzle when it is
/// won or lost.
inline constexpr Original<void(Ptr<BoardState> state, Ptr<BoardMove> move)> board_puzzle_move_update{0x00061200};

}  // namespace title
