// The board puzzle's squares, pieces, markers and camera, and the spoken text that announces a move.
#pragma once

#include "guest/guest.h"
#include "title/minigames/board_puzzle_moves.h"
#include "title/models/animation/anim_play_record.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

constexpr s32 board_side = 8;          // squares
constexpr s32 first_player_piece = 6;  // in BoardState::pieces
constexpr s32 player_piece_count = 3;
constexpr s32 hero_piece = 8;  // the hero stands in its place

/// Piece of the board puzzle.
struct BoardPiece {
    enum Flag : u8 {
        has_moved = 0x1,  // in this turn
        is_off_board = 0x2,
    };

    Ptr<NamedObject> object;
    u8 side;  // 0: the player's; else the opponent's, which faces along the board's third row
    u8 flags;
    Ptr<MultiPartModel> stand_model;
    Ptr<MultiPartModel> attack_start_model;
    Ptr<MultiPartModel> attack_end_model;
    Ptr<MultiPartModel> strike_model;
    Ptr<ObjectSound> sound;    // heard while it slides
    u8 hit_frame;              // of the other piece's strike at which this one is hit
    Ptr<NamedObject> remains;  // shown and faded out when the piece is taken
};
static_assert(sizeof(BoardPiece) == 36);

/// Column and row of a square.
struct BoardSquare {
    u8 column;  // 0 to 7
    u8 row;     // 0 to 7
};
static_assert(sizeof(BoardSquare) == 2);

// Squares are counted row by row.

constexpr u8 square_index(const BoardSquare& square) {
    return static_cast<u8>(square.row * board_side + square.column);
}
constexpr BoardSquare square_at(u8 index) {
    return {static_cast<u8>(index % board_side), static_cast<u8>(index / board_side)};
}

/// State of the board puzzle.
struct BoardState {
    enum Stage : u8 {
        playing = 1,
        over = 2,
    };

    enum Phase : u8 {
        not_started = 0,
        selecting = 1,
        moving_cursor = 2,
        opponent = 3,
        pieces_moving = 4,
    };

    enum Result : u8 {
        lost = 0,
        won = 1,
        undecided = 255,
    };

    Stage state;
    Ptr<BoardPiece> cells[64];  // by square index; null: empty
    BoardPiece pieces[9];       // 0 to 5 are the opponent's; 6 to 8 the player's, the last one in the hero's place
    Ptr<RoomInstance> board;    // the bounds of its frame are the playing field
    Phase phase;
    u8 unknown_589;               // 255 in a new game
    Ptr<PathGrid> path_grid;      // for the opponent's searches
    BoardSquare selected_square;  // from which the piece moves
    BoardSquare cursor;           // to which it moves
    f32 cursor_wait;              // seconds until the stick is read again
    s8 selected_piece;            // 0 to 2 of the player's pieces; -1: none
    BoardMove moves[2];
    Result result;
    u8 unknown_961[91];
    b8 is_new;            // the first update has still to make the markers
    b8 opponent_goes_on;  // phase 3 follows the running move, else phase 1
    Mat4 camera_place;    // in the world, from where the camera shows the board
    Ptr<SceneFrame> camera_parent;
    Ptr<MultiPartModel> hero_seat_model;  // the hero in the place of piece 9
    Ptr<MultiPartModel> hero_strike_model;
    Ptr<MultiPartModel> hero_low_order_model;   // he orders a move in a lower column than his own
    Ptr<MultiPartModel> hero_high_order_model;  // he orders one in any other column
    Ptr<MultiPartModel> hero_defeat_model;
    u8 unknown_1144[4];
    f32 hero_idle_time;  // used while the hero plays hero_seat_model; how is not known
};
static_assert(sizeof(BoardState) == 1152);

/// The state of the level's board; null without one.
Ptr<BoardState> board_puzzle_of_level();

/// Plays a model from its first to its last frame, if there is one.
void board_puzzle_play(Ptr<MultiPartModel> model, PlayMode mode, f32 blend = 0.2f);

/// The direction in which the pieces of a side look.
Vec3 board_puzzle_side_direction(const BoardState& state, const BoardPiece& piece);

/// Shows the text of the player's move and finds the two voice objects that speak it.
void board_puzzle_announce_move(BoardState& state, const BoardSquare& from, const BoardSquare& to,
                                Ptr<ObjectSound>& piece_voice, Ptr<ObjectSound>& square_voice);

/// Gives the world position of a square's centre.
void board_puzzle_get_square_centre(Ptr<BoardState> state, const BoardSquare& square, Vec3& out);

/// Puts all pieces on their starting squares.
void board_puzzle_lay_out();

/// Points the camera at the board; 0 stands for the level's board.
void board_puzzle_show_board(Ptr<BoardState> state);

/// How a square is lit. Scripts name a look by its number.
enum class SquareLook : u32 { chosen, free, own };

/// Lights one square, or none.
void board_puzzle_mark_square(const BoardSquare* square, SquareLook look);

/// Selects and marks the player's next piece that may still move.
void board_puzzle_select_next_piece(Ptr<BoardState> state);

/// Starts a new game: holds the hero, clears all moves and marks, and selects the player's first piece.
void board_puzzle_reset();

/// Returns the puzzle's running flag: 1 while it is played, 2 after its end, 0 without a board.
u8 board_puzzle_get_state();

/// Puts the hero in the place of piece 9 on the board and holds him there.
void board_puzzle_seat_hero();

inline constexpr Array<Ptr<BoardLight>, 64> board_markers{held<0x331C10>};  // by square, row by row

/// Its controller is the BoardState; null without a board.
inline constexpr Ptr<Ptr<ActorRecord>> board_object{held<0x331D10>};

inline constexpr Text piece_kind_2_name{0x20484C, "board piece kind 2"};

}  // namespace title
