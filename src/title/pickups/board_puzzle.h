// The board puzzle's squares, pieces, markers and camera, and the spoken text that announces a move.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Shows the text of the player's move and finds the two voice objects that speak it.
inline constexpr Original<void(Ptr<BoardState> state, const BoardSquare& from, const BoardSquare& to,
                               Ptr<ObjectSound>& piece_voice, Ptr<ObjectSound>& square_voice)>
    board_puzzle_announce_move{0x0005FF50};

/// Gives the world position of a square's centre.
inline constexpr Original<void(Ptr<BoardState> state, const BoardSquare& square, Vec3& out)>
    board_puzzle_get_square_centre{0x000601C0};

/// Puts all pieces on their starting squares.
inline constexpr Original<void()> board_puzzle_lay_out{0x00060320};

/// Points the camera at the board; 0 stands for the level's board.
inline constexpr Original<void(Ptr<BoardState> state)> board_puzzle_show_board{0x000606B0};

/// Switches all square markers off and lights the given square in mode 0, 1 or 2.
inline constexpr Original<void(const BoardSquare* square, u32 mode)> board_puzzle_mark_square{0x00060730};

/// Selects and marks the player's next piece that may still move.
inline constexpr Original<void(Ptr<BoardState> state)> board_puzzle_select_next_piece{0x000607C0};

/// Starts a new game: holds the hero, clears all moves and marks, and selects the player's first piece.
inline constexpr Original<void()> board_puzzle_reset{0x00062D00};

/// Returns the puzzle's running flag: 1 while it is played, 2 after its end, 0 without a board.
inline constexpr Original<u8()> board_puzzle_get_state{0x00062DC0};

/// Puts the hero in the place of piece 9 on the board and holds him there.
inline constexpr Original<void()> board_puzzle_seat_hero{0x00062DE0};

}  // namespace title
