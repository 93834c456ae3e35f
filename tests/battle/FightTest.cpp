/*
 * Runs the animated part of a battle with two superstars in a ring and checks what can be seen of
 * it: state names, positions, the camera, props and the callback at the end of a move. InTheRing
 * builds the scene for each test, and Play starts a trigger and steps time until the callback
 * comes. Seconds and Frames move the time, so their lengths are chosen to make a check fall inside
 * a move or after it. The tests of the pause, the quest and the clock scale set that shared state
 * back themselves.
 */
#include "app/profile/GameStateData.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/fight/AbilityAnimTriggerData.h"
#include "battle/fight/AnimationBattleScene.h"
#include "battle/fight/AnimationPackages.h"
#include "battle/fight/FightBehaviours.h"
#include "battle/fight/FightPackages.h"
#include "battle/fight/IntroPanelController.h"
#include "battle/fight/MaterialTransparencyEffect.h"
#include "battle/fight/MoveActors.h"
#include "battle/fight/SSBattleAnimationManager_R50.h"
#include "battle/fight/StrikeExclusionScript.h"
#include "battle/fight/WrestlerAnimOffset.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerIntroController.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleUIManager_R50.h"
#include "campaign/QuestData.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/figures/FightMove.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/stage/RosterAnimHolder.h"
#include "tests/battle/PlayStep.h"
#include "tests/battle/RulesFixture.h"
#include "tests/support/Picture.h"
#include "ui/effects/VFXManager.h"

// Two superstars in the ring, as a battle has them.
class InTheRing : public BattleRules {
protected:
    InTheRing()
    {
        // The order matters: BeginBattle makes user and opponent, the template brings the fight
        // and camera instances fetched after it, and the ability clips are loaded once the
        // abilities of both players have been listed.
        BeginBattle();
        Instantiate(Template::Load("Battle/Fight"));
        fight = WrestlerFightController_R50::Instance();
        camera = WrestlerFightCamera::Instance();
        camera->RaiseCurtain();
        // One copy serves both fighters, so the clips replaced in it below reach both and leave
        // the scene's own controller as it was.
        const Ptr<AnimatorController> controller = AnimationBattleScene::Instance()->StyleOverrideController->Copy();
        for (int side : {0, 1}) {
            const Ptr<PlayerState>& player = side == 0 ? user : opponent;
            const Ref<SceneObject> model = Instantiate(
                Template::Load("Characters/" + player->Wrestler->Template()), &fight->WrestlerSpawnPoints[size_t(side)]->GetObject());
            model->AddComponent<WrestlerModel>().animator->SetController(controller);
            fight->Wrestlers[size_t(side)] = model->GetComponent<WrestlerModel>();
            fight->AllWrestlers.Add(fight->Wrestlers[size_t(side)]);
            fight->WrestlersByType[size_t(side)].Add(fight->Wrestlers[size_t(side)]);
            fight->PopulateAbilityAnimationList(player);
        }
        fight->StartRoutine(fight->LoadArena());
        int slot = 0;
        for (const auto& [name, owner] : fight->RuntimeAbilityAnimationDict) {
            const auto package = Template::Load("Abilities/" + name)->GetComponent<AbilityAnimationPackage>();
            // Clip slots count from 1, in the order of the dictionary.
            ReplaceClips(controller, package->ForFighters(++slot));
        }
        Seconds(0.2);
        fight->UpdateMechanimPlayerIndex(true);
        fight->UpdateMechanimLayersForSize(-1, -1);
    }

    // Plays a move and answers how many seconds it took; it must call back once.
    double Play(const std::string& trigger, PlayerType attacker = PlayerType::User, const Ptr<AbilityData>& row = nullptr)
    {
        int calls = 0;
        fight->mAnimSequenceFinishCallback = Callback<>([&calls] { calls++; });
        fight->SetAttackerVariationToCamera(float(attacker));
        fight->PlayWrestlerAnims(trigger, attacker, 0, -1, row);
        double seconds = 0;
        // Looks every tenth of a second, so the answer is exact to about 0.1, and gives up after 8
        // seconds. The half second after the loop is not part of the answer: it gives a second
        // call time to show up and spoil the count.
        for (; calls == 0 && seconds < 8; seconds += 0.1) Seconds(0.1);
        Seconds(0.5);
        EXPECT_EQ(calls, 1) << trigger;
        return seconds;
    }
    Animator& AnimatorOf(int side) { return *fight->Wrestlers[size_t(side)]->animator; }

    Ref<WrestlerFightController_R50> fight;
    Ref<WrestlerFightCamera> camera;
};

TEST_F(InTheRing, EveryAnimationEnds)
{
    // An empty or unknown trigger has to end almost at once, since a caller that waits for the
    // callback would otherwise hang.
    const struct {
        const char* trigger;
        double least, most;
    } cases[] = {
        {"Combo_T01", 0.7, 1},
        {"Combo_T04", 1.6, 2},
        {"Dodge", 0.6, 0.9},
        {"", 0, 0.2},
        {"nobody knows this one", 0, 0.2},
        {"Pin", 0.9, 1.3},
        {"Pin_Break", 0.8, 1.1},
    };
    for (const auto& c : cases) {
        const double seconds = Play(c.trigger);
        EXPECT_GE(seconds, c.least) << c.trigger;
        EXPECT_LE(seconds, c.most) << c.trigger;
    }
    for (const PlayerType side : {PlayerType::User, PlayerType::Opponent})
        for (const Ptr<AbilityState>& move : (side == PlayerType::User ? user : opponent)->AbilitySet) {
            if (!move->Item) continue; // an empty slot
            const Ptr<AbilityData>& row = move->Item->Form;
            const double seconds = Play(std::string(row->AnimTrigger()), side, row);
            EXPECT_GE(seconds, 1) << row->ID;
            EXPECT_LE(seconds, 4.2) << row->ID;
            // Breaks off a submission that may still be held, so that the idle state can be
            // expected after it.
            fight->ForceTriggerAllWrestlers("Submission_Break");
            Seconds(1.2);
            EXPECT_EQ(AnimatorOf(0).GetStateName(), "M_Idle") << row->ID;
        }
}

TEST_F(InTheRing, BlowsVary)
{
    for (const char* const trigger : {"Combo_T00", "Combo_T01", "Combo_T02", "Combo_T03", "Combo_T04", "Combo_T05"}) {
        // Two variations for two fighters make four state names. The set drops equal ones, so four
        // remain just if no two are alike.
        std::set<std::string> states;
        for (const float variation : {1.0f, 2.0f}) {
            fight->PlayWrestlerAnims(trigger, PlayerType::User, variation, -1, nullptr);
            // Long enough to have entered the move's state, and short enough not to have left it.
            Seconds(0.1);
            for (const int side : {0, 1}) states.insert(AnimatorOf(side).GetStateName());
            Seconds(2);
            EXPECT_EQ(AnimatorOf(0).GetStateName(), "M_Idle") << trigger;
        }
        EXPECT_EQ(states.size(), 4u) << trigger << " looks the same each time";
    }
}

TEST_F(InTheRing, TheOneWhoActsTurnsTheRing)
{
    // One whole move comes first, so that the second starts from a ring that has already been
    // turned and put back.
    Play("Combo_T01", PlayerType::Opponent);
    fight->PlayWrestlerAnims("Combo_T01", PlayerType::Opponent, 0, -1, nullptr);
    Frames(5);
    // In the middle of the opponent's move the spawn point's right points to negative x, yet the
    // opponent's head stays at the greater x. After the move the direction is back and the order
    // of the two is still the same.
    EXPECT_LT(fight->WrestlerSpawnPoints[0]->GetRight().x, 0);
    EXPECT_GT(fight->Wrestlers[1]->head->GetTransform().GetPosition().x, fight->Wrestlers[0]->head->GetTransform().GetPosition().x);
    Seconds(1.5);
    EXPECT_GT(fight->WrestlerSpawnPoints[0]->GetRight().x, 0);
    EXPECT_GT(fight->Wrestlers[1]->head->GetTransform().GetPosition().x, fight->Wrestlers[0]->head->GetTransform().GetPosition().x);
}

// Whom a move has thrown onto the mat does not stand up only to be pinned.
TEST_F(InTheRing, WhoIsPinnedNextStaysDown)
{
    for (const PlayerType attacker : {PlayerType::User, PlayerType::Opponent}) {
        std::vector<std::string> triggers{"Combo_T04", "Combo_T05"};
        for (const Ptr<AbilityState>& move : (attacker == PlayerType::User ? user : opponent)->AbilitySet)
            if (move->Item) triggers.emplace_back(move->Item->Form->AnimTrigger());
        // Minus turns a side into the other one, so this is the fighter who is struck.
        const Ref<FighterFigure> beaten = fight->Wrestlers[size_t(-attacker)]->GetComponent<FighterFigure>();
        const auto hip = [&] { return beaten->GetJoints().at[FightJoints::Hip].y; };
        for (const std::string& trigger : triggers) {
            // The two combos have their move names written out here; the abilities find theirs
            // through NameFor.
            const FightMove* move = FightMove::Find(trigger == "Combo_T04"   ? "Toss"
                                                    : trigger == "Combo_T05" ? "Leap"
                                                                             : FightMove::NameFor(trigger));
            if (!move || move->LyingTimes(FightMove::Defender).second == 0) continue; // he keeps on his feet, or is held
            fight->PlayWrestlerAnims(trigger, attacker, 0, -1, nullptr);
            beaten->SetPinnedNext(true);
            // Waits until the moment when the fighter would otherwise get up, and then watches for
            // 90 frames: a hip below 90 means still down. The pin must keep it there, and after
            // Pin_Break it must be above 110.
            Seconds(move->LyingTimes(FightMove::Defender).second);
            for (int i = 0; i < 30; i++, Frames(3)) EXPECT_LT(hip(), 90) << trigger << " " << i;
            Play("Pin", attacker);
            EXPECT_LT(hip(), 90) << trigger;
            Play("Pin_Break", attacker);
            EXPECT_GT(hip(), 110) << trigger;
        }
    }
}

// When the boss battle catches up with the server, it cuts a move off, as soon as it likes: that is the move's end.
TEST_F(InTheRing, ACutOffMoveEnds)
{
    const std::string ability(user->AbilitySet[0]->Item->Form->AnimTrigger());
    for (const std::string& trigger : {std::string("Combo_T01"), ability})
        for (int frames = -1; frames < 12; frames++) {
            int calls = 0;
            fight->mAnimSequenceFinishCallback = Callback<>([&calls] { calls++; });
            // With -1 the speed-up comes before the move starts, with 0 to 11 that many frames
            // after it. Either way the callback has to come within 0.7 seconds, and once.
            if (frames < 0) fight->SpeedUpAnimInBossMode();
            fight->PlayWrestlerAnims(trigger, PlayerType::User, 0, -1, nullptr);
            Frames(std::max(frames, 0));
            if (frames >= 0) fight->SpeedUpAnimInBossMode();
            Seconds(0.7);
            EXPECT_EQ(calls, 1) << trigger << " after " << frames << " frames";
            Seconds(1);
        }
}

TEST_F(InTheRing, ACallbackIsNeverLost)
{
    std::string heard;
    auto note = [&heard](char sign) { return Callback<>([&heard, sign] { heard += sign; }); };
    fight->mAnimSequenceFinishCallback = note('a');
    fight->mAnimSequenceFinishCallback = note('b'); // takes its place
    Frames(2);
    // No sequence has been completed yet: assigning the second callback was enough to have the
    // first one called.
    EXPECT_EQ(heard, "a");

    // During the pause a completion is held back, not lost. Two completions still give a single b
    // afterwards, because the call uses the callback up.
    LKGame_R50::tutorialPause = true;
    fight->OnAnimSequenceCompleted();
    fight->OnAnimSequenceCompleted();
    Frames(5);
    EXPECT_EQ(heard, "a");
    LKGame_R50::tutorialPause = false;
    Frames(2);
    EXPECT_EQ(heard, "ab");

    // The end of one sequence begins the next.
    fight->mAnimSequenceFinishCallback = Callback<>([&] { fight->mAnimSequenceFinishCallback = note('d'); });
    // This runs the callback that installs d, and d has to survive it: emptying the member after
    // the call would lose d, and calling it in the same pass would be too early. The second
    // completion then adds it.
    fight->OnAnimSequenceCompleted();
    Frames(2);
    fight->OnAnimSequenceCompleted();
    Frames(2);
    EXPECT_EQ(heard, "abd");
}

TEST_F(InTheRing, ADodgedMoveIsADodge)
{
    const Ptr<AbilityData>& row = user->AbilitySet[0]->Item->Form;
    const std::string trigger(row->AnimTrigger());
    // The trigger stays that of the ability; with this flag set, the same trigger leads to the
    // dodge state. Further down the test changes nothing but pinned, so that alone makes the
    // difference.
    battle->wasDodgeMove = true;
    fight->PlayWrestlerAnims(trigger, PlayerType::User, 0, -1, row);
    Frames(4);
    EXPECT_EQ(AnimatorOf(0).GetStateName(), "Ability_Dodge_A");
    Seconds(2);
    opponent->pinned = true; // who is held cannot
    fight->PlayWrestlerAnims(trigger, PlayerType::User, 0, -1, row);
    Frames(4);
    EXPECT_NE(AnimatorOf(0).GetStateName(), "Ability_Dodge_A");
}

TEST_F(InTheRing, TheCameraKeepsTheSizesInView)
{
    camera->Camera_Scale_Large = 1.3f;
    camera->Camera_Scale_Small = 0.9f;
    const struct {
        BodyGroup first, second;
        float scale;
    } cases[] = {
        {BodyGroup::Small, BodyGroup::Small, 0.9f}, {BodyGroup::Medium, BodyGroup::Small, 1}, {BodyGroup::Small, BodyGroup::Large, 1.3f}};
    // Two small fighters give the small scale, medium with small gives 1, and one large fighter
    // beside a small one is enough for the large scale.
    for (const auto& c : cases) {
        camera->mP1_Size = c.first;
        camera->mP2_Size = c.second;
        camera->AdjustScaleBasedOnSize();
        EXPECT_EQ(camera->mTargetScale, c.scale);
    }
    camera->DoCameraPinEffect(3);
    camera->DoCameraPinEffect(2);
    camera->ResetCameraPinEffect(true);
    EXPECT_EQ(camera->Camera_Scale_Speed, 2);

    // For a moment it stands still.
    const Vector3 before = camera->FightCam->GetTransform().GetPosition();
    camera->StartCameraSuspend();
    // The target jumps away while the camera is suspended, so a camera that still followed it
    // would no longer be at its old position.
    camera->StyleCam.FightCamTargets[0]->SetPosition({5, 5, -5});
    Seconds(0.4);
    EXPECT_EQ(camera->FightCam->GetTransform().GetPosition(), before);
}

TEST_F(InTheRing, WhoPinsLiesOnTop)
{
    // InTheRing makes neither the HUD nor the component that plays steps, so both are added before
    // a step is sent.
    battle->battleHudController = Instantiate(Template::Load("Prefabs/Battle/Hud"))->GetComponent<BattleHudControllerUI_R50>();
    SceneObject::Make("Steps").AddComponent<SSBattleAnimationManager_R50>();
    for (const int side : {0, 1}) {
        PlayStep(*this, Steps::PlaySSPinAnimation, std::to_string(side));
        EXPECT_EQ(AnimatorOf(side).GetStateName(), "PinHold_A");
        EXPECT_EQ(AnimatorOf(1 - side).GetStateName(), "PinHold_B");
        EXPECT_EQ(AnimatorOf(1 - side).GetInt("Turn_ID"), 0) << "who is pinned has to free himself";
        // Ends the hold, so that the other side starts its pin from two free fighters.
        Play("Pin_Break", ToPlayerType(side));
    }
}

TEST_F(InTheRing, WhoLiesStandsUpBeforeADodge)
{
    battle->battleHudController = Instantiate(Template::Load("Prefabs/Battle/Hud"))->GetComponent<BattleHudControllerUI_R50>();
    SceneObject::Make("Steps").AddComponent<SSBattleAnimationManager_R50>();
    // Puts both on the ground, with a value of their own: ground_a for side 0 and the one after it
    // for side 1.
    for (const int side : {0, 1}) AnimatorOf(side).SetInt("Idle_Type_Position", int(idle_state_position::ground_a) + side);
    BattleUIManager_R50::Instance()->SendStepMessage(Steps::PlaySSAttackAnimation, "1,1,0,1,0");
    Seconds(0.5);
    // The step asks for a dodge, but the fighter on the mat gets up first. Half a second later
    // both are in their dodge states, A for side 1 and B for side 0.
    EXPECT_EQ(AnimatorOf(1).GetStateName(), "Ground_Reset_P2");
    Seconds(0.5);
    EXPECT_EQ(AnimatorOf(1).GetStateName(), "Dodge_A");
    EXPECT_EQ(AnimatorOf(0).GetStateName(), "Dodge_B");
}

TEST_F(InTheRing, TheCameraMindsThePartnerWhoComesIn)
{
    Frames(2);
    EXPECT_EQ(camera->mP1Target, fight->Wrestlers[0]->pelvis);
    const Ref<WrestlerModel> partner = &Instantiate(Template::Load("Characters/" + foe->Template()))->AddComponent<WrestlerModel>();
    // The partner's model is second here as the partner is second in UserPlayers below, so that
    // place and player agree when the switch looks for the model.
    fight->WrestlersByType[0].Add(partner);
    battle->UserPlayers = {user, PlayerState::Create(PlayerType::User, 2, false)};
    battle->UserPlayers[1]->Init(PlayerType::User, foe, nullptr);
    battle->wrestlerFightController = fight;
    battle->SwitchPlayers();
    EXPECT_EQ(camera->mP1Target, partner->pelvis);
}

// What states do beside moving somebody.
TEST_F(InTheRing, StatesSayWhereOneStands)
{
    using P = idle_state_position;
    // The rows run on one animator in this order. None leaves the position alone, so its 3 is the
    // one that corner_b set before it.
    const struct {
        P after;
        int player, position;
    } cases[] = {{P::standing_a, 1, 1}, {P::standing_b, 0, 0}, {P::corner_b, 0, 3}, {P::None, 0, 3}, {P::ground_a, 1, 4}};
    Animator& animator = AnimatorOf(0);
    WrestlerAnimSmb state;
    for (const auto& c : cases) {
        state.idle_position_on_exit = c.after;
        animator.SetInt("Player_ID", c.player);
        state.OnStateEnter(animator, {}, 0);
        EXPECT_EQ(animator.GetInt("Idle_Type_Position"), c.position) << NameOf(c.after);
        // The number is kept twice, as an integer and as a float, and the two must agree.
        EXPECT_EQ(animator.GetFloat("Idle_Type"), float(c.position)) << NameOf(c.after);
    }
}

TEST_F(InTheRing, StatesSetASpeedOnceTheirLayerCounts)
{
    SceneFlowManager::SetFirstCurrentScene(SceneFlowManager::Scene::Battle);
    Animator& animator = AnimatorOf(0);
    AnimSpeedSmb state;
    state.SpeedParameter = "Combo_Var";
    state.ControlParameter = "Var_ID";
    // Var_ID is set to 3 below, so the second entry applies and the speed to expect is 0.5.
    state.ControlSpeedList = {{.control_index = 0, .speed = 2}, {.control_index = 3, .speed = 0.5f}};
    state.TargetLayer = int(WrestlerLayerIndex::small_to_large);
    animator.SetInt("Var_ID", 3);
    animator.SetFloat("Combo_Var", 1);
    state.OnStateEnter(animator, {}, 0);
    // The speed stays 1 at the weights 0 and 1 and turns to 0.5 at 100. Leaving the state brings
    // back the 1.
    for (const auto& [weight, speed] : {std::pair{0.0f, 1.0f}, {1, 1}, {100, 0.5f}}) {
        animator.SetLayerWeight(state.TargetLayer, weight);
        state.OnStateUpdate(animator, {}, 0);
        EXPECT_EQ(animator.GetFloat("Combo_Var"), speed) << weight;
    }
    state.OnStateExit(animator, {}, 0);
    EXPECT_EQ(animator.GetFloat("Combo_Var"), 1);
}

TEST_F(InTheRing, ClothRestsAfterACut)
{
    Animator& animator = AnimatorOf(0);
    const Ref<Cloth> cloth = &SceneObject::Make("Cape", &animator.GetObject()).AddComponent<Cloth>();
    ClothAnimSmb state;
    animator.SetBool("ClothSmbFlag", true); // once it goes on
    state.OnStateEnter(animator, {}, 0);
    EXPECT_TRUE(cloth->IsComponentEnabled());
    // The flag spared the cloth at the first entry and is used up by it, so this second entry
    // switches the cloth off. An update right away leaves it off, and one after 1.1 seconds turns
    // it on again.
    state.OnStateEnter(animator, {}, 0);
    EXPECT_FALSE(cloth->IsComponentEnabled());
    state.OnStateUpdate(animator, {}, 0);
    EXPECT_FALSE(cloth->IsComponentEnabled());
    Seconds(1.1);
    state.OnStateUpdate(animator, {}, 0);
    EXPECT_TRUE(cloth->IsComponentEnabled());
}

// Their models are smaller; a move's clip brings both together by itself.
TEST_F(InTheRing, WomenStandALittleNearer)
{
    SceneFlowManager::SetFirstCurrentScene(SceneFlowManager::Scene::Battle);
    // The clip now playing is read first and entered in the table for the hero's group, so the
    // model stays at zero while it plays. The combo's clip is not in the table, and there the
    // model moves by magnitude without leaving the floor.
    const std::string idle = AnimatorOf(0).GetPlayingClips()[0]->GetName();
    Rows("FemaleAnimDataManager", R"([{"SSGroupID": "SS_101", "AbilityAnims": [")" + idle + R"("]}])");
    SceneObject& reference = SceneObject::Make("Reference");
    FindBelow(AnimatorOf(1).GetObject(), "Puppet")->GetTransform().SetLocalPosition({1, 0, 0});
    FemaleWrestlerAnimOffset& offset = AnimatorOf(0).GetObject().AddComponent<FemaleWrestlerAnimOffset>();
    offset.TargetWrestlerPrefab = &reference;
    const Transform& model = AnimatorOf(0).GetTransform();
    Frames(3);
    EXPECT_EQ(model.GetPosition(), Vector3());
    fight->PlayWrestlerAnims("Combo_T01", PlayerType::User, 0, -1, nullptr);
    Frames(5);
    EXPECT_NEAR(model.GetPosition().Length(), offset.magnitude, 0.001f);
    EXPECT_EQ(model.GetPosition().y, 0);
}

// By their own size and that of the other, until they act.
TEST_F(InTheRing, LargeAndSmallStandDifferently)
{
    LoadIdlePackages(fight->GetObject(), AnimatorOf(0).GetController(), {true, true, true}, {true, true, true});
    static constexpr int kSmall = 0, kMedium = 1, kLarge = 2;
    const struct {
        int own, other;
        WrestlerLayerIndex layer;
        const char* clip;
    } cases[] = {{kSmall, kLarge, WrestlerLayerIndex::small_to_large, "IdleSmall"},
        {kMedium, kLarge, WrestlerLayerIndex::medium_to_large, "IdleWary"},
        {kLarge, kLarge, WrestlerLayerIndex::large_to_large, "IdleLarge"}};
    for (const auto& c : cases) {
        // Takes off the layers of the case before, so that the clip found below belongs to this
        // pair of sizes.
        fight->ResetMechanimLayersForSize(-1, -1);
        // Both fighters get the same pair of sizes, so that one case covers the _A clip and the _B
        // clip.
        SetSizeLayer(AnimatorOf(0), c.own, c.other);
        SetSizeLayer(AnimatorOf(1), c.own, c.other);
        Frames(5);
        for (int side : {0, 1}) {
            const List<Ptr<AnimationClip>> clips = AnimatorOf(side).GetPlayingClips(int(c.layer));
            ASSERT_FALSE(clips.empty()) << c.clip;
            EXPECT_EQ(clips[0]->GetName(), std::string(c.clip) + (side ? "_B" : "_A"));
        }
        KeepPicture("stands-" + std::string(c.clip));
    }
    fight->PlayWrestlerAnims("Combo_T01", PlayerType::User, 0, -1, nullptr);
    Frames(5);
    // The last case left both on the large layer, which is why that one is checked: the move must
    // have emptied it.
    EXPECT_TRUE(AnimatorOf(0).GetPlayingClips(int(WrestlerLayerIndex::large_to_large)).empty());
}

TEST_F(InTheRing, BlowsHurt)
{
    const Ref<FighterFigure> struck = fight->Wrestlers[1]->GetComponent<FighterFigure>();
    fight->PlayWrestlerAnims("Combo_T01", PlayerType::User, 0, -1, nullptr);
    // Falls after the blow has landed and before the struck fighter has recovered.
    Seconds(0.4);
    EXPECT_EQ(struck->GetJoints().mood, FightMood::Pain);
    Seconds(2);
    EXPECT_EQ(struck->GetJoints().mood, FightMood::Calm);
}

TEST_F(InTheRing, ATeamOfWinnersStandsSideBySide)
{
    // The same player three times is enough, since the check looks at the models. The loop adds
    // two more under the user's spawn point, which makes three winners.
    battle->UserPlayers = {user, user, user};
    for (int i = 1; i < 3; i++) {
        const Ref<SceneObject> model =
            Instantiate(Template::Load("Characters/" + opponent->Wrestler->Template()), &fight->WrestlerSpawnPoints[0]->GetObject());
        model->AddComponent<WrestlerModel>().animator->SetController(AnimatorOf(0).GetController());
        fight->WrestlersByType[0].Add(model->GetComponent<WrestlerModel>());
    }
    fight->StartVictoryAnimation(PlayerType::User, 1);
    Seconds(1.5);
    KeepPicture("winners");
    const auto placeOf = [this](size_t i) { return fight->WrestlersByType[0][i]->head->GetTransform().GetPosition().x; };
    // i and (i + 1) % 3 go through the pairs 0-1, 1-2 and 2-0, so no two winners may stand within
    // 0.3 of each other.
    for (size_t i : {0, 1, 2}) EXPECT_GT(std::abs(placeOf(i) - placeOf((i + 1) % 3)), 0.3f) << i;
}

TEST_F(InTheRing, ClipsShowPropsAndEffects)
{
    SceneObject& model = AnimatorOf(0).GetObject();
    const Ref<SceneObject> prop = FindBelow(model, "Ability_Prop"), head = FindBelow(model, "Puppet_Head");
    // The rows build on each other: a text without a value, or a number without a row, leaves the
    // prop as the row before left it. The first row also has a blank before the name and its value
    // in capitals, and both are accepted.
    const struct {
        const char *operation, *text;
        int whole;
        bool shows;
    } cases[] = {
        {"SetEnableProp", " Ability_Prop:TRUE", 0, true},
        {"SetEnableProp", "Ability_Prop", 0, true}, // says nothing
        {"SetEnableProp", "Ability_Prop:off", 0, false},
        {"HideUnhideOBJ", "Ability_Prop", 1, true},
        {"HideUnhideOBJ", "Ability_Prop", 0, false},
        {"PlayIndexedEvent", "", 7, true},
        {"PlayIndexedEvent", "", 999, true}, // no such row
        {"PlayIndexedEvent", "", 8, false},
    };
    for (const auto& c : cases) {
        // Calls the event directly, as if a clip had come to it on this model.
        ClipEvent{.operation = c.operation, .whole = c.whole, .text = c.text}.CallOn(model);
        EXPECT_EQ(prop->IsActiveItself(), c.shows) << c.operation << c.text << c.whole;
    }

    SceneObject::Make("Effects").AddComponent<VFXManagerLoader>();
    // The text has three parts: the object that the effect hangs on, the effect's path and a flag.
    // The effect is then found below the head under the last part of its path, and DestroyVFX
    // takes that short name. It is looked for again one frame later, when the removal has taken
    // place.
    ClipEvent{.operation = "PlayNamedVFX", .text = "Puppet_Head:Fight/Hit:True"}.CallOn(model);
    ASSERT_FALSE(FindNamesBelow(*head, "Hit").empty());
    EXPECT_EQ(FindNamesBelow(*head, "Hit")[0]->GetTransform().GetLocalScale(), Vector3(1, 1, 1));
    ClipEvent{.operation = "DestroyVFX", .text = "Hit"}.CallOn(model);
    Frames(1);
    EXPECT_TRUE(FindNamesBelow(*head, "Hit").empty());
}

TEST_F(InTheRing, SceneryInTheWayFades)
{
    const Ref<MaterialTransparencyEffect> post = FindFirst<MaterialTransparencyEffect>();
    ASSERT_TRUE(post);
    const Vector3 from = camera->RayCastObject->GetTransform().GetPosition();
    // The post is put on the line from the ray's start to the fighter's pelvis. The rows share one
    // post, so the second also checks that it becomes solid again when fading is off, and the last
    // that it does so when it stands farther along.
    const Vector3 way = (fight->Wrestlers[0]->pelvis->GetTransform().GetPosition() - from).Normalized();
    const struct {
        float metres;
        bool fades;
        float alpha;
    } cases[] = {{1, true, post->mTargetTransparency}, {1, false, 1}, {1, true, post->mTargetTransparency}, {3, true, 1}};
    for (const auto& c : cases) {
        post->GetTransform().SetPosition(from + way * c.metres);
        camera->EnableFade(c.fades);
        // The fade takes mFallOff seconds, so the value is read just after it has finished.
        Seconds(post->mFallOff + 0.1);
        EXPECT_NEAR(post->GetTransparency(), c.alpha, 0.001f) << c.metres << c.fades;
    }
}

TEST_F(InTheRing, FallsShakeThePicture)
{
    // Measured against the rig's target and not the starting place, so that it returns to zero
    // after the shake even if the rig has moved meanwhile.
    const auto shift = [this] {
        return (camera->FightCam->GetTransform().GetPosition() - camera->StyleCam.FightCamTargets[0]->GetPosition()).Length();
    };
    fight->PlayWrestlerAnims("Combo_T04", PlayerType::User, 0, -1, nullptr);
    float most = 0;
    for (int i = 0; i < 30; i++) {
        Seconds(0.1);
        most = std::max(most, shift());
        // Numbers start at 10, so that the thirty names have two digits and sort in the order of
        // time.
        KeepPicture("fall-" + std::to_string(10 + i));
    }
    EXPECT_GT(most, 0.01f);
    EXPECT_LT(most, 0.25f); // it stands where the shake began, while the rig goes on
    EXPECT_LT(shift(), 0.001f);
}

// On a stage of his own, which the camera visits.
TEST_F(InTheRing, TheHallIsDressedForTheQuest)
{
    const struct {
        const char *quest, *logo, *hall;
    } cases[] = {
        {"Q_QXN_001", "Larkspur", "Arena_Village"},
        {"Q_CUP_001", "ZQX", "Arena_City"},
        {"Q_HGL_001", "Norvane", "Arena_City"},
        {"Q_RLW_002", "Larkspur", "Arena_Survival"},
    };
    GameStateData& state = PlayerInfoScript::State();
    for (const auto& c : cases) {
        // The quest and its chapter are set before the arena is loaded again, because the logo and
        // the hall are chosen by them.
        state.CurrentActiveQuest = QuestDataManager::GetDataWithDifficulty(c.quest, 0);
        state.CurrentActiveQuestChapter = state.CurrentActiveQuest->Chapter();
        fight->OnFirstFrame();
        fight->StartRoutine(fight->LoadArena());
        Seconds(0.2);
        EXPECT_EQ(fight->mScreenLogoMeshRender->GetMaterial()->GetTexture()->GetName(), "Art/Screens/" + std::string(c.logo)) << c.quest;
        EXPECT_EQ(fight->ArenaMaterial->GetTexture()->GetName(), "3D/Arena/" + std::string(c.hall)) << c.quest;
    }
    // The state is shared, so the quest is taken out again and does not dress the hall of a later
    // test.
    state.CurrentActiveQuest = nullptr;
    state.CurrentActiveQuestChapter = nullptr;
}

TEST_F(InTheRing, ASuperstarShowsOffBeforeAFinisher)
{
    int calls = 0;
    const auto eye = [this] { return camera->FightCam->GetTransform().GetPosition(); };
    const Vector3 before = eye();
    // After one second the camera is far off at an x above 50, and 1.5 seconds later it is back
    // within 0.2 of where it began. The callback comes once for each of the two players.
    for (const Ptr<PlayerState>& player : {user, opponent}) {
        fight->LoadPremoveArena(player, Callback<>([&calls] { calls++; }));
        Seconds(1);
        EXPECT_GT(eye().x, 50);
        KeepPicture("premove-" + std::to_string(calls));
        Seconds(1.5);
        EXPECT_LT((eye() - before).Length(), 0.2f);
    }
    EXPECT_EQ(calls, 2);
}

TEST_F(InTheRing, ATeammateHelpsAgainstTheBoss)
{
    const Ref<SceneObject> object =
        Instantiate(Template::Load("Characters/" + user->Wrestler->Template()), &fight->WrestlerSpawnPoints[0]->GetObject());
    const Ref<WrestlerModel> mate = &object->AddComponent<WrestlerModel>();
    const Ptr<AnimatorController> controller = AnimatorOf(0).GetController();
    const auto package = Template::Load("Abilities/GroupHug")->GetComponent<AbilityAnimationPackage>();
    // The clips of GroupHug replace those in slot 1. The controller is the one both fighters use,
    // so the mate plays from the same set of clips.
    ReplaceClips(controller, package->ForFighters(1));
    mate->animator->SetController(controller);
    // Waits 1.5 away along z, the value that placeOf has to come back to.
    mate->GetComponent<FighterFigure>()->WaitAt({-0.75f, 0, 1.5f});
    battle->listTeammateFB = {mate};
    const auto placeOf = [&] { return mate->GetTransform().GetPosition().z; };

    const std::string move(user->AbilitySet[0]->Item->Form->AnimTrigger());
    // Comes before the move starts, so that the mate takes part in it.
    fight->SetupBossBreakerAnim3SS(move);
    fight->PlayWrestlerAnims(move, PlayerType::User, 0, -1, nullptr);
    Seconds(0.9);
    // At 0.9 seconds the mate has come up to z 0 and plays a part of the move. The loop and the
    // wait after it take 3.5 seconds more, and by then the mate is back at 1.5.
    EXPECT_TRUE(mate->animator->IsInState("Ability_FB_C"));
    EXPECT_NEAR(placeOf(), 0, 0.01);
    for (int i = 0; i < 10; i++) {
        KeepPicture("breaker-" + std::to_string(i));
        Seconds(0.2);
    }
    Seconds(1.5);
    EXPECT_NEAR(placeOf(), 1.5, 0.01);

    int calls = 0;
    fight->mAnimSequenceFinishCallback = Callback<>([&calls] { calls++; });
    // The elimination reports its end through the same callback as a move, and has to do so once
    // within 4.3 seconds.
    fight->PlayBossElimination();
    Seconds(4.3);
    EXPECT_EQ(calls, 1);
    fight->StartVictoryAnimation(PlayerType::User, 1);
    Seconds(0.5);
    EXPECT_EQ(AnimatorOf(1).GetStateName(), "Outside"); // he does not come back to mourn
}

TEST_F(InTheRing, VariationsThatDoNotSuit)
{
    // Combo 1 has a count of 4, but the variations run from 1 to 3: in the corner, where 3 is
    // excluded, the next one is 1 and not 4.
    fight->ComboVariationCount = {1, 4, 1, 1, 1};
    SceneObject& model = SceneObject::Make("Model");
    StrikeExclusionScript& script = model.AddComponent<StrikeExclusionScript>();
    script.exclusion_list = {{"", 1, 2, exclusion_type::stand}, {"", 1, 1, exclusion_type::stand}, {"", 1, 3, exclusion_type::corner}};
    // Positions 0 and 1 count as standing and 2 as the corner, while 4 and -1 match no entry.
    // Standing, 1 and 2 are excluded, so 2 becomes 3; a variation that is not excluded is kept.
    const struct {
        int var, idle, played;
    } cases[] = {{2, 0, 3}, {2, 1, 3}, {3, 0, 3}, {3, 2, 1}, {2, 4, 2}, {2, -1, 2}};
    for (const auto& c : cases) EXPECT_EQ(script.ProcessExclusionList(1, c.var, c.idle), c.played) << c.var << " at " << c.idle;
    EXPECT_FALSE(script.isExclusionListFull(1, 0, 0));
    // Now 1, 2 and 3 are excluded for standing. With nothing left to choose, the variation asked
    // for is played after all, so the search must not go round for ever.
    script.exclusion_list.Add({"", 1, 3, exclusion_type::stand});
    EXPECT_TRUE(script.isExclusionListFull(1, 0, 0));
    EXPECT_EQ(script.ProcessExclusionList(1, 2, 0), 2);
}

class Victory : public InTheRing, public testing::WithParamInterface<PlayerType> {};

// Runs once for each winner. The opponent's head has the greater x both times, so the two must not
// change sides. Height tells them apart: the winner's head is above 1.2 and the loser's below it.
TEST_P(Victory, TheWinnerCheersOnHisSide)
{
    const PlayerType winner = GetParam();
    camera->ExpandBattleCamera();
    fight->StartVictoryAnimation(winner, 1);
    EXPECT_NEAR(fight->GetVictoryAnimLength(), 3, 0.1);
    Seconds(1.5);
    KeepPicture(winner == PlayerType::User ? "victory-1" : "victory-2");
    const auto headOf = [this](PlayerType side) { return fight->Wrestlers[size_t(side)]->head->GetTransform().GetPosition(); };
    EXPECT_GT(headOf(PlayerType::Opponent).x, headOf(PlayerType::User).x);
    EXPECT_GT(headOf(winner).y, 1.2f);
    EXPECT_LT(headOf(-winner).y, 1.2f);
}

INSTANTIATE_TEST_SUITE_P(Fight, Victory, testing::Values(PlayerType::User, PlayerType::Opponent));

// ---- Entrances

class Entrance : public InTheRing {
protected:
    // An entrance needs more than the ring: the lists of players, a quest with a single match, the
    // loaders and a session object. They are made here, so that Begin can start at once.
    Entrance()
    {
        battle->AllPlayers = {user, opponent};
        battle->UserPlayers = {user};
        battle->OpponentPlayers = {opponent};
        PlayerInfoScript::State().CurrentActiveQuest =
            QuestDataManager::Instance().Find([](const QuestData& quest) { return quest.MatchType() == SpecialMatchType::Single; });
        SceneObject& loaders = SceneObject::Make("loaders");
        loaders.AddComponent<RosterAnimHolder>();
        loaders.AddComponent<BattleWrestlerIntroLoader>();
        loaders.AddComponent<IntroPanelLoader>();
        SceneObject::Make("session").AddComponent<BattleConnectionManager_R50>();
    }
    void Begin()
    {
        // The first callback marks the start of the fight and the second the end of loading. Both
        // are counted, not just noted, so that a double call is seen.
        IntroPanelLoader::Find()->PlayWrestlerEntranceSequence(Callback<>([this] { begun++; }), Callback<>([this] { loaded++; }));
    }
    int begun = 0, loaded = 0;
};

TEST_F(Entrance, BothEnterUnderTheirNames)
{
    Begin();
    Seconds(0.5);
    EXPECT_EQ(loaded, 1);
    // The fight's own camera is off during the entrance and has to be on again when it is over.
    EXPECT_FALSE(camera->FightCam->IsComponentEnabled());
    // Takes a picture every half second for up to 7 seconds and stops early when the fight begins.
    // Until then allows 6 seconds more.
    for (int i = 1; i <= 14 && begun == 0; i++) {
        Seconds(0.5);
        KeepPicture("entrance-" + std::to_string(i));
    }
    EXPECT_TRUE(Until([this] { return begun > 0; }, 6));
    // Leaves time for a second call, which the count below would show.
    Seconds(3);
    EXPECT_EQ(begun, 1);
    EXPECT_TRUE(camera->FightCam->IsComponentEnabled());
    EXPECT_FALSE(IntroPanelController::Current());
    EXPECT_FALSE(WrestlerIntroController::Current());
    KeepPicture("entrance-over");
}

TEST_F(Entrance, TakesNoLongerInAFastBattle)
{
    // The scale is static and would speed up later tests too, so it is set back to 1 at the end.
    Clock::SetScale(3);
    Begin();
    Seconds(8);
    EXPECT_EQ(begun, 1);
    Clock::SetScale(1);
}

TEST_F(Entrance, ATapLeavesItOut)
{
    Begin();
    Seconds(1);
    Input::TouchDown(0, {100, 100});
    // A frame has to pass between touch and release, so that the tap is noticed as one.
    Frames(1);
    Input::TouchUp(0, {100, 100});
    Seconds(1);
    EXPECT_EQ(begun, 1);
    // Long enough for an entrance that still ran on to report its end a second time.
    Seconds(8);
    EXPECT_EQ(begun, 1);
}
