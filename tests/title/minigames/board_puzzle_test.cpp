// The board puzzle: how pieces are chosen, move, and take one another.
#include "title/minigames/board_puzzle.h"

#include <numbers>

#include "support/hero_test.h"
#include "title/hud/caption_line.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/board_puzzle_cursor.h"
#include "title/minigames/board_puzzle_opponent.h"
#include "title/minigames/board_puzzle_turns.h"
#include "title/navigation/path_grid.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"

using namespace title;

namespace {

// Builds a whole board without level files: an actor whose controller is the BoardState, a room
// that gives the size, and nine pieces whose models are made by hand. The tests then empty the
// squares, put a few pieces where they need them, and drive single functions or the whole update.
// Pieces 1 to 6 are the opponent's and 7 to 9 the player's.
class BoardPuzzleTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        math_set_up();
        start_resource_cache();
        *third_spell_control = PadControl::b;
        board = make_actor("board");
        *board_object = board;
        // The state hangs on the actor as its controller, so board_puzzle_update needs only the
        // actor, while the helpers below work on the same state directly.
        state = heap_new<BoardState>();
        board->controller = state;
        state->board = heap_new<RoomInstance>();
        state->board->frame = make_frame("board");
        // The half extents of 400 make a board of 800 units, so each of its eight squares is 100
        // wide. The expected places in the tests follow from that.
        state->board->frame->half_extents = {400, 10, 400, 0};
        state->path_grid = path_grid_create(board_side);
        state->state = BoardState::playing;
        state->selected_piece = -1;
        for (BoardPiece& piece : state->pieces) {
            piece.object = make_actor("piece");
            // The index comes from the distance between the addresses: pieces before
            // first_player_piece get true and belong to the opponent, the others get false.
            piece.side = &piece - state->pieces < first_player_piece;
            // Each piece gets its own TestModels, kept in piece_models, because the tests later
            // end the animations of all pieces through that list.
            piece_models.emplace_back(piece.object->models);
            piece.stand_model = piece_models.back().make();
            piece.attack_start_model = piece_models.back().make();
            piece.strike_model = piece_models.back().make();
            piece.attack_end_model = piece_models.back().make();
            piece.hit_frame = 20;
        }
        // Must come last: the lay-out sets the pieces on their squares and needs their objects,
        // their sides and the size of the board.
        board_puzzle_lay_out();
    }

    // Counts from 1, unlike the array: piece(7) is pieces[6], the first of the player's. Zero
    // would reach before the array.
    Ptr<BoardPiece> piece(int number) const { return Ptr<BoardPiece>::of(state->pieces[number - 1]); }
    // Empties the squares and nothing else. The pieces keep their flags and their frames, so a
    // test that depends on how many are left has to set is_off_board itself.
    void clear() const { std::ranges::fill(state->cells, nullptr); }
    // Writes the square alone. The piece's frame stays where it was, and a piece that stood on the
    // square before is simply overwritten.
    void put(int number, BoardSquare square) const { state->cells[square_index(square)] = piece(number); }
    /// The player looks at the board from his side, so many degrees downwards.
    void look_down(f64 pitch) const {
        const auto down = static_cast<f32>(std::sin(pitch * std::numbers::pi / 180)),
                   ahead = static_cast<f32>(std::cos(pitch * std::numbers::pi / 180));
        Mat4 view = identity;
        // His right is -x because columns run against x, so a push to the right raises the column.
        // He looks towards -z, which is towards lower rows.
        view.axis(0) = {-1, 0, 0};
        view.axis(1) = {0, ahead, -down};
        // At 90 degrees this axis is {0, -1, 0} and has no level part left, while the second axis
        // becomes {0, 0, -1}. "Away" must still be found then.
        view.axis(2) = {0, -down, -ahead};
        scene_frame_place(*view_camera, view);
    }
    std::pair<int, int> steer(f32 right, f32 away) const {
        (*active_pad)->controls[PadControl::left_stick_x].value = right;
        (*active_pad)->controls[PadControl::left_stick_y].value = away;
        // A cursor that has just moved waits before it moves again. Clearing the wait lets each
        // call stand for a separate push.
        state->cursor_wait = 0;
        board_puzzle_cursor_update(board, state);
        return {state->cursor.column, state->cursor.row};
    }
    // The press stays set over any number of updates until release() clears it, so one call can
    // confirm in several phases in turn.
    void press(Ptr<PadControl> control) const { (*active_pad)->controls[*control].press = 1; }
    void release() const {
        for (InputControl& control : items((*active_pad)->controls, PadControl::count)) {
            control.press = 0;
        }
    }

    /// Moves a piece until it stands still, and ends all animations on the way. Returns the states that it went
    /// through.
    std::vector<int> move(BoardSquare from, BoardSquare to) {
        const auto record = Ptr<BoardMove>::of(state->moves[0]);
        // When no piece stands on the first square the record stays idle, the loop is skipped, and
        // the result holds that one state.
        board_puzzle_move_start(state, square_index(from), square_index(to), record);
        std::vector<int> states{record->state};
        // The limit keeps a move that gets stuck from hanging the test. The list then lacks the
        // final idle, and the comparison fails.
        for (int frames = 0; record->state != BoardMove::idle && frames < 5000; ++frames) {
            board_puzzle_move_update(state, *record);
            if (record->state != states.back()) {
                states.push_back(record->state);
            }
            // The states numbered after turning_back are those of the fight, which wait for
            // animations. Ending them here takes the move on without playing them, while turning
            // and sliding run their full course.
            if (record->state > BoardMove::turning_back) {
                for (const TestModels& each : piece_models) {
                    each.end();
                }
            }
        }
        return states;
    }

    Ptr<ActorRecord> board;
    Ptr<BoardState> state;
    std::vector<TestModels> piece_models;
};

TEST_F(BoardPuzzleTest, LaysThePiecesOut) {
    EXPECT_EQ(state->cells[2], piece(2));
    // Columns run against x, rows along z.
    Vec3 centre;
    board_puzzle_get_square_centre(state, {0, 7}, centre);
    // Column 0 lies at the high end of x: 400 - 50 = 350. Row 7 is the last along z: -400 + 7 *
    // 100 + 50 = 350.
    EXPECT_EQ(centre.x, 350);
    EXPECT_EQ(centre.y, 10);
    EXPECT_EQ(centre.z, 350);
    EXPECT_EQ(place_of(piece(1)->object->frame).x, 250);
    EXPECT_EQ(place_of(piece(1)->object->frame).y, 100);
    // The two sides face each other: the opponent looks along +z, towards higher rows, and the
    // player's pieces look along -z.
    EXPECT_EQ(scene_frame_world(piece(1)->object->frame).axis(2).z, 1);
    EXPECT_EQ(scene_frame_world(piece(9)->object->frame).axis(2).z, -1);
    EXPECT_EQ(piece(9)->object->shown, 2);

    *board_object = nullptr;  // scripts also run without a board
    board_puzzle_lay_out();
    board_puzzle_show_board(nullptr);
    board_puzzle_reset();
    board_puzzle_seat_hero();
    EXPECT_EQ(board_puzzle_get_state(), 0);
}

TEST_F(BoardPuzzleTest, SelectsThePiecesThatMayMove) {
    board_puzzle_select_next_piece(state);
    // The selection counts among the player's pieces alone, so 0 means piece 7 and 2 means piece
    // 9.
    EXPECT_EQ(state->selected_piece, 0);
    piece(8)->flags = BoardPiece::has_moved;
    board_puzzle_select_next_piece(state);
    // Piece 8 has had its move and is passed over, so the selection goes from 0 straight to 2.
    EXPECT_EQ(state->selected_piece, 2);
    piece(7)->flags = BoardPiece::is_off_board;
    board_puzzle_select_next_piece(state);
    EXPECT_EQ(state->selected_piece, 2);
    piece(9)->flags = BoardPiece::has_moved;
    board_puzzle_select_next_piece(state);
    // Now none of the three may move: one is off the board and two have moved. The search has to
    // end all the same, and it leaves the selection as it was.
    EXPECT_EQ(state->selected_piece, 2);
}

TEST_F(BoardPuzzleTest, TheCursorGoesWhereThePlayerPushes) {
    clear();
    for (const f64 pitch : {30, 50, 70, 90}) {
        look_down(pitch);
        for (const int right : {-1, 0, 1}) {
            for (const int away : {-1, 0, 1}) {
                // Both are set back for every push, since the cursor is held to the neighbours of
                // the selected square and would otherwise start from the last result.
                state->selected_square = state->cursor = {4, 4};
                // Right adds to the column and away takes from the row: a push of 1 and 1 leads
                // from {4, 4} to {5, 3}. The pitch of the view must not change that.
                EXPECT_EQ(steer(static_cast<f32>(right), static_cast<f32>(away)), std::pair(4 + right, 4 - away))
                    << pitch;
            }
        }
    }
}

TEST_F(BoardPuzzleTest, TheCursorStaysNextToThePiece) {
    clear();
    put(7, {0, 0});
    put(1, {1, 0});
    put(8, {0, 1});
    state->phase = BoardState::moving_cursor;
    state->selected_square = state->cursor = {0, 0};
    look_down(70);
    // A push of 0.1 is too weak to move the cursor, and so it starts no new wait either.
    EXPECT_EQ(steer(0.1f, 0), std::pair(0, 0));
    EXPECT_LT(state->cursor_wait, 0);
    EXPECT_EQ(steer(1, -1), std::pair(1, 1));
    EXPECT_GT(state->cursor_wait, 0);
    // This push would lead to column 2, which is no neighbour of the selected {0, 0}, so the
    // cursor stays at {1, 1}.
    EXPECT_EQ(steer(1, -0.1f), std::pair(1, 1));
    EXPECT_EQ(steer(-1, 0), std::pair(0, 1));
    press(action_control);
    EXPECT_EQ(steer(0, 0), std::pair(0, 1));
    EXPECT_EQ(state->phase, BoardState::moving_cursor);  // his own piece stands there
    // The action button is still held from before. As soon as the cursor reaches the opponent's
    // piece at {1, 0}, the same press confirms the move to square 1.
    EXPECT_EQ(steer(1, 1), std::pair(1, 0));
    EXPECT_EQ(state->phase, BoardState::pieces_moving);
    EXPECT_EQ(state->moves[0].to, 1);

    release();
    // The other button gives up the choice and leads back to selecting a piece.
    press(third_spell_control);
    steer(0, 0);
    EXPECT_EQ(state->phase, BoardState::selecting);
}

TEST_F(BoardPuzzleTest, FindsFreeNeighbours) {
    clear();
    put(7, {0, 1});
    put(8, {0, 0});
    BoardSquare free;
    EXPECT_TRUE(board_puzzle_find_free_neighbour(state, {0, 1}, free));
    // Piece 8 blocks {0, 0}, straight ahead of {0, 1}, so the search goes on to {1, 0}, whose
    // index is 0 * 8 + 1 = 1.
    EXPECT_EQ(square_index(free), 1);
    put(9, {1, 0});
    put(1, {1, 1});  // can be taken
    EXPECT_TRUE(board_puzzle_find_free_neighbour(state, {0, 0}, free));
    // A corner has three neighbours. Two hold the player's own pieces, and the third, {1, 1},
    // holds an opponent, which counts as free: 1 * 8 + 1 = 9.
    EXPECT_EQ(square_index(free), 9);
    // Replaces the opponent on that square, so all three neighbours now belong to the player and
    // nothing is left to enter.
    put(9, {1, 1});
    EXPECT_FALSE(board_puzzle_find_free_neighbour(state, {0, 0}, free));
    // Columns run from 0 to 7, so 8 lies just beside the board.
    EXPECT_FALSE(board_puzzle_can_enter(state, 8, 0, free));
}

TEST_F(BoardPuzzleTest, TellsTheMove) {
    *object_heap = heap();
    for (const char* name : {"board.voice 2", "board.c6 v"}) {
        const auto voice = heap_new<ObjectSound>();
        voice->name = make_text(name);
        // Counting up first leaves slot 0 for the board, which is entered after the loop. The
        // voices therefore stand in slots 1 and 2, where the checks look for them.
        named_objects[++*named_object_count] = voice;
    }
    named_objects[0] = board;
    ++*named_object_count;
    piece(7)->object->name = piece_kind_2_name;
    clear();
    put(7, {2, 3});
    Ptr<ObjectSound> piece_voice, square_voice;
    board_puzzle_announce_move(*state, {2, 3}, {2, 2}, piece_voice, square_voice);
    EXPECT_EQ(piece_voice, named_objects[1]);
    // Squares are named as on a chessboard seen from the player's side: column 2 is c, and row 2
    // counted from the far end is 8 - 2 = 6.
    EXPECT_EQ(square_voice, named_objects[2]);
    EXPECT_EQ(square_voice->attach_frame, hero->frame);
    EXPECT_STREQ(caption_text.get(), "BOARD_PIECE_TEXT_2 BOARD_SQUARE_37");

    // The piece waits until both have spoken.
    state->selected_square = {2, 3};
    state->cursor = {2, 2};
    const auto record = Ptr<BoardMove>::of(state->moves[0]);
    // The squares as indices: {2, 3} is 3 * 8 + 2 = 26 and {2, 2} is 2 * 8 + 2 = 18.
    board_puzzle_move_start(state, 26, 18, record);
    EXPECT_EQ(record->piece_voice, piece_voice);
    for (const auto next : {BoardMove::turning, BoardMove::turning, BoardMove::sliding}) {
        board_puzzle_move_update(state, *record);
        EXPECT_EQ(record->state, next);
    }

    // The player has given the next order before his last piece won the game.
    board_puzzle_move_start(state, 26, 18, Ptr<BoardMove>::of(state->moves[1]));
    EXPECT_STRNE(caption_text.get(), "");
    board_puzzle_silence_moves(*state);
    EXPECT_STREQ(caption_text.get(), "");
}

TEST_F(BoardPuzzleTest, BeginsAnewWithTheHeroInHisPlace) {
    piece(3)->flags = BoardPiece::is_off_board;
    state->moves[1].state = BoardMove::sliding;
    state->result = BoardState::lost;
    state->camera_place = identity;
    state->camera_place.translation() = {0, 500, 0};
    board_puzzle_reset();
    EXPECT_EQ(piece(3)->flags, 0);
    EXPECT_EQ(state->moves[1].state, BoardMove::idle);
    EXPECT_EQ(state->result, BoardState::undecided);
    EXPECT_EQ(state->phase, BoardState::selecting);
    EXPECT_EQ(state->selected_piece, 0);
    EXPECT_EQ(place_of(*view_camera).y, 500);

    board_puzzle_seat_hero();
    // The hero sits where piece 9 stands. That is the piece whose loss ends the game, whatever
    // else the player has left.
    EXPECT_EQ(place_of(hero->frame).x, place_of(piece(9)->object->frame).x);
    EXPECT_EQ(hero->frame->parent_link()->frame, board->frame);
}

TEST_F(BoardPuzzleTest, MovesToAnEmptySquare) {
    clear();
    put(1, {3, 3});
    // The way leads sideways, across the direction in which the piece faces, so it has to turn
    // before it slides and turn back afterwards.
    EXPECT_EQ(move({3, 3}, {4, 3}),
              (std::vector<int>{BoardMove::turning, BoardMove::sliding, BoardMove::turning_back, BoardMove::idle}));
    EXPECT_FALSE(state->cells[square_index({3, 3})]);
    EXPECT_EQ(state->cells[square_index({4, 3})], piece(1));
    EXPECT_TRUE(piece(1)->flags & BoardPiece::has_moved);
    EXPECT_TRUE(state->opponent_goes_on);
    EXPECT_EQ(state->state, BoardState::playing);
    const Mat4& place = scene_frame_world(piece(1)->object->frame);
    Vec3 centre;
    board_puzzle_get_square_centre(state, {4, 3}, centre);
    EXPECT_NEAR(place.translation().x, centre.x, 0.01);
    EXPECT_NEAR(place.axis(2).z, 1, 0.001);

    move({6, 6}, {6, 7});  // nobody stands there
    // The record still names the piece of the move before, which shows that an order from an empty
    // square does not touch it.
    EXPECT_EQ(state->moves[0].piece, piece(1));
}

TEST_F(BoardPuzzleTest, TakesAPiece) {
    clear();
    put(7, {3, 3});
    put(1, {3, 2});
    for (int number = 2; number <= 6; ++number) {
        // clear() has only taken these from their squares. They must also be marked as off the
        // board, so that piece 1 is the opponent's last and its loss decides the game.
        piece(number)->flags = BoardPiece::is_off_board;
    }
    const auto remains = make_actor("remains");
    piece(1)->remains = remains;
    scene_frame_set_visible(remains->frame, false);
    state->selected_square = {3, 3};
    state->cursor = {3, 2};
    // Sliding comes twice, once before the blow and once after it, since the attacker takes over
    // the square only when the fight is done.
    EXPECT_EQ(move({3, 3}, {3, 2}),
              (std::vector<int>{BoardMove::turning, BoardMove::sliding, BoardMove::attacking, BoardMove::hitting,
                                BoardMove::returning, BoardMove::sliding, BoardMove::turning_back, BoardMove::idle}));
    EXPECT_EQ(state->cells[square_index({3, 2})], piece(7));
    EXPECT_TRUE(piece(1)->flags & BoardPiece::is_off_board);
    EXPECT_TRUE(piece(1)->object->frame->is(SceneFrame::hidden));
    EXPECT_FALSE(remains->frame->is(SceneFrame::hidden));
    EXPECT_EQ(board_puzzle_get_state(), BoardState::over);
    EXPECT_EQ(state->result, BoardState::won);
}

TEST_F(BoardPuzzleTest, IsLostWithTheHerosPiece) {
    clear();
    put(1, {3, 3});
    put(9, {3, 4});
    put(8, {3, 5});
    move({3, 3}, {3, 4});
    EXPECT_EQ(state->result, BoardState::lost);
    // Piece 8 stands in line behind the one that is taken, so the blow reaches it too. It is noted
    // as hit but stays on the board.
    EXPECT_EQ(state->moves[0].second_hit_piece, piece(8));
    EXPECT_FALSE(piece(8)->flags & BoardPiece::is_off_board);
}

/// The next piece already slides while the one that has taken the hero's turns back.
TEST_F(BoardPuzzleTest, NothingIsHeardOfAPieceThatTheEndStops) {
    clear();
    put(1, {3, 3});
    // Piece 9 is diagonally next to piece 1 and can be taken at once. Piece 2 has a long way to go
    // to piece 7, so it is on its way when the game ends.
    put(9, {4, 4});
    put(2, {0, 0});
    put(7, {0, 7});
    piece(2)->sound = heap_new<ObjectSound>();
    piece(2)->sound->kind = NamedObject::sound;
    state->phase = BoardState::opponent;
    bool was_heard = false;
    for (int frame = 0; state->state == BoardState::playing && frame < 5000; ++frame) {
        board_puzzle_update(board);
        was_heard |= playing_object_sounds->first != nullptr;
        for (const TestModels& each : piece_models) {
            each.end();
        }
    }
    EXPECT_EQ(state->result, BoardState::lost);
    // Without this the last check would also pass if the sound had not been started at all.
    EXPECT_TRUE(was_heard);
    EXPECT_FALSE(playing_object_sounds->first);
}

TEST_F(BoardPuzzleTest, TheOpponentGoesForTheNearestPiece) {
    clear();
    put(1, {0, 0});
    put(7, {0, 5});
    put(9, {3, 0});
    // A diagonal step costs as much as a straight one, so three columns and one row make 3 steps
    // and not 4.
    EXPECT_EQ(board_puzzle_get_distance(state->path_grid, {0, 0}, {3, 1}), 3);
    // Piece 9 is three steps away and piece 7 five, so the opponent goes along row 0, and its
    // first step is square 1.
    EXPECT_EQ(board_puzzle_opponent_find_target(board, state, {0, 0}), 3);
    state->phase = BoardState::opponent;
    board_puzzle_opponent_update(board, state);
    EXPECT_EQ(state->phase, BoardState::pieces_moving);
    EXPECT_EQ(state->moves[0].to, 1);

    // Shut in by its own side it stays where it is.
    state->moves[0] = {};
    state->phase = BoardState::opponent;
    // These three squares are all the neighbours that the corner {0, 0} has.
    put(2, {1, 0});
    put(3, {0, 1});
    put(4, {1, 1});
    for (const int number : {2, 3, 4}) {
        // With these marked, piece 1 is the one still to move, and the next update has to deal
        // with the piece that cannot.
        piece(number)->flags = BoardPiece::has_moved;
    }
    EXPECT_EQ(board_puzzle_opponent_find_step(state, state->path_grid, {0, 3}), no_square);
    board_puzzle_opponent_update(board, state);
    // A piece without a step is marked as moved although it has not gone anywhere. Otherwise the
    // opponent would come back to it in each frame and the turn would not end.
    EXPECT_TRUE(piece(1)->flags & BoardPiece::has_moved);
    EXPECT_EQ(state->phase, BoardState::opponent);
    board_puzzle_opponent_update(board, state);
    EXPECT_EQ(state->phase, BoardState::selecting);
}

TEST_F(BoardPuzzleTest, SidesTakeTurns) {
    clear();
    put(1, {0, 0});
    put(9, {7, 7});
    // Leaves piece 9 as the only choice, so one confirmed move ends the player's turn.
    piece(7)->flags = piece(8)->flags = BoardPiece::is_off_board;
    state->phase = BoardState::selecting;
    board_puzzle_select_next_piece(state);
    board_puzzle_update(board);
    press(action_control);
    board_puzzle_update(board);
    EXPECT_EQ(state->phase, BoardState::moving_cursor);
    // The cursor starts on a square that can be entered, here the one straight ahead of {7, 7}.
    EXPECT_EQ(square_index(state->cursor), square_index({7, 6}));
    // The press still holds from the update before and now confirms the offered square. It is
    // released afterwards, so that it does not give further orders.
    board_puzzle_update(board);
    release();
    EXPECT_EQ(state->phase, BoardState::pieces_moving);
    // Square 1 fills when the opponent's piece has arrived there, which comes after the player's
    // own move. Both turns have passed by then.
    for (int frames = 0; !state->cells[1] && frames < 5000; ++frames) {
        board_puzzle_update(board);
    }
    EXPECT_EQ(state->cells[1], piece(1));
    EXPECT_EQ(state->cells[square_index({7, 6})], piece(9));
    for (int frames = 0; state->phase != BoardState::selecting && frames < 5000; ++frames) {
        board_puzzle_update(board);
    }
    // The mark is taken away again when the turn comes back to the player, or he could select
    // nothing in the next round.
    EXPECT_FALSE(piece(9)->flags & BoardPiece::has_moved);

    board_puzzle_destroy(board);
    EXPECT_FALSE(*board_object);
}

/// The player confirms whatever is offered, until somebody has won.
TEST_F(BoardPuzzleTest, EveryGameComesToAnEnd) {
    u32 results = 0;
    for (int game = 0; game < 20; ++game) {
        // Both calls are needed for a new game: the lay-out fills the squares, and the reset
        // clears the flags, moves and result of the last one.
        board_puzzle_lay_out();
        board_puzzle_reset();
        for (int frame = 0; state->state == BoardState::playing && frame < 100'000; ++frame) {
            release();
            // Every seventh frame gives up the choice instead of confirming it, so the games also
            // pass through that way back.
            press(frame % 7 == 0 ? third_spell_control : action_control);
            (*active_pad)->controls[PadControl::left_stick_x].value = static_cast<f32>(random_f32() * 2 - 1);
            (*active_pad)->controls[PadControl::left_stick_y].value = static_cast<f32>(random_f32() * 2 - 1);
            board_puzzle_update(board);
            for (const TestModels& each : piece_models) {
                each.end();
            }
        }
        ASSERT_EQ(state->state, BoardState::over);
        // One bit for each result, gathered over the twenty games. Whether the player wins any of
        // them is up to chance, so only a defeat is asked for.
        results |= 1 << state->result;
    }
    EXPECT_TRUE(results & 1 << BoardState::lost);
}

TEST_F(BoardPuzzleTest, TheHeroLeansBackAfterAnOrder) {
    for (Ptr<MultiPartModel>* model :
         {&state->hero_seat_model, &state->hero_low_order_model, &state->hero_high_order_model}) {
        *model = models->make();
    }
    board_puzzle_play(state->hero_seat_model, PlayMode::loop);
    int orders = 0;
    for (int frame = 0; frame < 60 * 60; ++frame) {
        // Set anew before every update, so that no frame begins in another phase, whatever the
        // last update made of it.
        state->phase = BoardState::not_started;
        board_puzzle_update(board);
        if (hero->models.last_played != state->hero_seat_model) {
            ++orders;
            // Once the order's animation has ended, a single update must bring back the seated
            // model.
            end_animation();
            board_puzzle_update(board);
            EXPECT_EQ(hero->models.last_played, state->hero_seat_model);
        }
    }
    // Over the 3600 frames, 4 to 13 orders mean one in about 280 to 900 frames. The range is wide
    // because the pauses vary.
    EXPECT_GE(orders, 4);
    EXPECT_LE(orders, 13);
}

}  // namespace
