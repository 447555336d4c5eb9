// A character that walks back and forth.
#include "title/characters/character_state_beta_pacer.h"

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model_pool.h"
#include "title/characters/character_states.h"
#include "title/maths/curve_path.h"
#include "title/models/multi_part_model.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Runs a pacing character frame by frame through enter, update and exit, with substitute functions
// bound to the guest calls that load, construct and play models. The substitutes and the tests
// share file-level state: are_loaded answers the loading question, models is handed to the action,
// and playing with is_running records what was last played. The fixture fills this state and the
// path before it enters the character. A test then advances the clock and clears is_running to end
// an animation.
bool are_loaded;
bool all_loaded(Ptr<ActorRecord>, Ptr<ActionRecord>) {
    return are_loaded;
}
GUEST_FUNCTION(sub_000B04A0, all_loaded)

Ptr<CharacterModelSet> models;
// Hands the action the set that SetUp allocated, so a model passed to play can be found again by
// its pointer in the same slots.
void construct(Ptr<ActorRecord>, Ptr<ActionRecord> action) {
    action->models = models;
}
GUEST_FUNCTION(sub_000AB3C0, construct)

void release_body(Ptr<ActorRecord>, Ptr<ActionRecord>) {}
GUEST_FUNCTION(sub_000B0290, release_body)

void begin_action(Ptr<ActorRecord>, Ptr<ActionRecord>) {}
GUEST_FUNCTION(sub_000AF950, begin_action)

/// The model that plays, and whether it still does.
Ptr<MultiPartModel> playing;
// Stays true until a test clears it, as no animation here ends through the passing of time.
bool is_running;
void play(Ptr<MultiPartModel> model, PlayMode, u32, u32, f32, f32) {
    playing = model;
    is_running = true;
}
GUEST_FUNCTION(sub_00142DB0, play)

bool is_playing(Ptr<MultiPartModel>) {
    return is_running;
}
GUEST_FUNCTION(sub_00142F50, is_playing)

void set_frame(Ptr<MultiPartModel>, f32) {}
GUEST_FUNCTION(sub_00142F10, set_frame)

class PacingCharacterTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        are_loaded = true;
        models = heap_new<CharacterModelSet>();
        for (CharacterModelSlot& slot : models->slots) {
            slot = {heap_new<MultiPartModel>(), 30};
        }
        *path = {2, heap_new<Vec4>(2), false};
        // The second point is the far end: the character starts at x 0 and turns at x 300.
        path->points[1] = {300, 0, 0, 0};
        character->pacing_path = path;
        character->frame = heap_new<SceneFrame>();
        character_state_beta_enter(character);
        pacer = character->controller.as<PacingCharacter>();
    }

    /// Lets it act until it enters another phase. Returns where it stands then.
    f32 act_until(PacingCharacter::Phase phase) {
        // Returns at once if the phase is already reached. The limit of 10,000 frames, about 167
        // seconds of game time, turns a stuck character into a failed check instead of an endless
        // loop.
        for (int frame = 0; pacer->phase != phase && frame < 10'000; ++frame) {
            const auto before = pacer->phase;
            *game_clock += 1.0f / 60;
            character_state_beta_update(character);
            // A single update may keep the phase or enter the wanted one, so a skipped or extra
            // phase is reported with its number.
            EXPECT_TRUE(pacer->phase == before || pacer->phase == phase) << "unexpected phase " << pacer->phase;
        }
        EXPECT_EQ(pacer->phase, phase);
        return scene_frame_world(character->frame).translation().x;
    }

    static CharacterModel shown_model() {
        u32 model = 0;
        // The search has no end of its own: something must have been played, and from this set.
        while (models->slots[model].model != playing) {
            ++model;
        }
        return CharacterModel(model);
    }

    GuestLocal<ActorRecord> character;
    GuestLocal<CurvePath> path;
    Ptr<PacingCharacter> pacer;
};

TEST_F(PacingCharacterTest, WalksThereAndBackForEver) {
    const struct {
        PacingCharacter::Phase phase;
        f32 place;
        CharacterModel model;
    } steps[] = {
        {PacingCharacter::walking_out, 0, CharacterModel::extra_1},
        {PacingCharacter::stopping_at_end, 300, CharacterModel::extra_2},
        {PacingCharacter::idling_at_end, 300, CharacterModel::walk},
        {PacingCharacter::waiting_at_end, 300, CharacterModel::walk},
        {PacingCharacter::walking_back, 300, CharacterModel::launch},
        {PacingCharacter::stopping_at_start, 0, CharacterModel::catch_hero},
        {PacingCharacter::idling_at_start, 0, CharacterModel::walk},
        {PacingCharacter::waiting_at_start, 0, CharacterModel::walk},
    };
    // The second round shows that waiting at the start leads back to walking out.
    for (int round = 0; round < 2; ++round) {
        for (const auto& [phase, place, model] : steps) {
            EXPECT_EQ(act_until(phase), place) << phase;
            EXPECT_EQ(shown_model(), model) << phase;
            is_running = false;
        }
    }
}

TEST_F(PacingCharacterTest, BacksAwayWhenItIsHitWhileIdle) {
    act_until(PacingCharacter::walking_out);
    character->message = {.kind = ActorMessage::hit, .is_pending = true};
    act_until(PacingCharacter::stopping_at_end);
    // The hit taken on the way is used up without a change of phase, so it cannot take effect
    // later at the end.
    EXPECT_FALSE(character->message.is_pending);
    is_running = false;
    act_until(PacingCharacter::idling_at_end);

    character->message = {.kind = ActorMessage::hit, .is_pending = true};
    act_until(PacingCharacter::hit_at_end);
    EXPECT_EQ(shown_model(), CharacterModel::hit);
    is_running = false;
    act_until(PacingCharacter::retreating_from_end);
    EXPECT_LT(act_until(PacingCharacter::idling_at_end), 300);
}

TEST_F(PacingCharacterTest, StandsStillWithoutModelsOrPath) {
    // With the clock at 100, a short wait cannot be what holds it in its first phase; the unloaded
    // models do.
    are_loaded = false;
    *game_clock = 100;
    character_state_beta_update(character);
    EXPECT_EQ(pacer->phase, PacingCharacter::beginning);
    are_loaded = true;
    path->point_count = 1;
    character_state_beta_update(character);
    EXPECT_EQ(pacer->phase, PacingCharacter::beginning);
}

TEST_F(PacingCharacterTest, GivesItsMemoryBack) {
    // Counted after enter, so the one block that exit must free is already included.
    const u32 blocks = heap()->block_count;
    character_state_beta_exit(character);
    EXPECT_EQ(heap()->block_count, blocks - 1);
}

}  // namespace
