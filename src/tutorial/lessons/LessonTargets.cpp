#include "tutorial/lessons/LessonTargets.h"

#include "app/home/ScreenQueries.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/MapCylinderController.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/TourSelectController.h"
#include "core/InputLock.h"
#include "data/Cells.h"
#include "engine/input/EventSystem.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "events/league/DailyClaimRewardPopupManager_R52.h"
#include "events/missions/DailyMissionMainController.h"
#include "events/missions/MissionManager.h"
#include "factions/chat/FactionRequestHelpController.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "items/flags/FlagMainController.h"
#include "items/flags/FlagSlotMainController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/trainers/RosterSuperstarTrainersSelectController.h"
#include "tutorial/guide/GuideTexts.h"
#include "tutorial/lessons/LessonCourse.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialObject.h"
#include "tutorial/TutorialState.h"

using Found = Ref<SceneObject>;
using Kind = TutorialState::TargetEnum;

static std::string IdOf(const TutorialState& state, int place) { return state.TargetId(place).value_or(""); }

template <class Screen, class F>
static Found On(F find)
{
    const Ref<Screen> screen = FindOnStack<Screen>();
    return screen ? find(*screen) : nullptr;
}

// ---- Flags and their slots stand in lists, which must not move while somebody points into them.

template <class Screen>
static Found KeepStill(Screen& screen, const Found& found)
{
    if (found) screen.PreventScroll();
    else screen.ResumeScroll();
    return found;
}

static Found FindFlag(const TutorialState& state)
{
    const std::string step = IdOf(state, 0), id = IdOf(state, 1);
    const auto flags = [&](auto find) { return On<FlagMainController>([&](FlagMainController& s) { return KeepStill(s, find(s)); }); };
    const auto slots = [&](auto find) {
        return On<FlagSlotMainController>([&](FlagSlotMainController& s) { return KeepStill(s, find(s)); });
    };
    if (step == "TapEquipFlag" || step == "TapFlagBeforeEquip")
        return flags([&](FlagMainController& s) { return s.GetPVEUnlockedFlagForTutorial(step, id); });
    if (step == "TapFlag" || step == "TapUnlockFlag")
        return flags([&](FlagMainController& s) { return s.GetPVEFlagForTutorial(step, id); });
    if (step == "TapEquippedFlag") return flags([](FlagMainController& s) { return s.GetEquippedFlagGo(); });
    if (step == "UnlockSlot") return slots([&](FlagSlotMainController& s) { return s.GetUnlockSlotButtonForTutorial(step, id); });
    if (step == "TapSlot") return slots([&](FlagSlotMainController& s) { return s.GetPVESlotForTutorial(step, id); });
    return nullptr;
}

static Found FindTrainer(const TutorialState& state)
{
    return On<RosterSuperstarTrainersSelectController>([&](const RosterSuperstarTrainersSelectController& screen) {
        std::string name;
        const Found tile = screen.GetOnBoardingTrainerTarget(IdOf(state, 0) + ":" + IdOf(state, 1), name);
        if (tile) SetNextTrainer(name);
        return tile;
    });
}

static Found FighterAt(size_t place)
{
    const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance();
    return fight && place < fight->AllWrestlers.size() && fight->AllWrestlers[place] ? Found(&fight->AllWrestlers[place]->GetObject())
                                                                                     : nullptr;
}

// ---- By kind

static constexpr struct {
    Kind kind;
    int handPlace; // among the ids: how the hand points; below 0 it is not told
    Found (*find)(const TutorialState& state);
} kFinders[] = {
    {Kind::PlayerWrestler, -1, [](const TutorialState&) { return FighterAt(0); }},
    {Kind::OpponentWrestler, -1, [](const TutorialState&) { return FighterAt(1); }},
    {Kind::Quest, 1,
        [](const TutorialState& state) {
            const Ref<MapCylinderController> map = MapCylinderController::Instance();
            return map ? map->GetQuestObject(IdOf(state, 0)) : nullptr;
        }},
    {Kind::Gacha, 2,
        [](const TutorialState& state) {
            return On<GachaMainController_r7>([&](const GachaMainController_r7& screen) {
                const Found tile = screen.GetGachaTileObject(IdOf(state, 0));
                const Ref<Button> button = tile ? tile->GetComponentBelow<Button>() : nullptr;
                return button ? Found(&button->GetObject()) : nullptr;
            });
        }},
    {Kind::Wrestler, 1,
        [](const TutorialState& state) {
            return On<RosterInventoryController>(
                [&](const RosterInventoryController& screen) { return screen.GetWrestlerCell(IdOf(state, 0)); });
        }},
    {Kind::Circuit, 1,
        [](const TutorialState& state) {
            return On<PVECircuitSelectController>(
                [&](const PVECircuitSelectController& screen) { return screen.GetCircuitObject(IdOf(state, 0)); });
        }},
    {Kind::Tour, 1,
        [](const TutorialState& state) {
            return On<TourSelectController>([&](const TourSelectController& screen) { return screen.GetTourObject(IdOf(state, 0)); });
        }},
    {Kind::TrainerSlot, 1,
        [](const TutorialState&) {
            return On<RosterSuperstarHubController>(
                [](const RosterSuperstarHubController& hub) { return hub.GetTrainerSlotGameObject(0); });
        }},
    {Kind::TrainerSlotSet, 1,
        [](const TutorialState&) {
            return On<RosterSuperstarHubController>(
                [](const RosterSuperstarHubController& hub) { return hub.GetTrainerSetButtonGameObject(0); });
        }},
    {Kind::Trainer, 2, FindTrainer},
    {Kind::PerkR24, 2, FindFlag},
    {Kind::InjuredSS, 0,
        [](const TutorialState&) {
            return On<FactionRequestHelpController>([](FactionRequestHelpController& list) { return list.GetInjuredSS(0); });
        }},
    {Kind::DailyMission, 1,
        [](const TutorialState& state) {
            return On<DailyMissionMainController>([&](DailyMissionMainController& missions) {
                missions.PrevenLockForGoButton(IdOf(state, 0));
                return missions.GetGoButtonForTutorial(IdOf(state, 0));
            });
        }},
};

Found LessonTargets::Find(const TutorialState& state)
{
    for (const auto& finder : kFinders)
        if (finder.kind == state.Target) return finder.find(state);
    return nullptr;
}

bool LessonTargets::Exists(const TutorialState& state)
{
    if (state.Target == Kind::DailyClaimReward) return bool(FindOnStack<DailyClaimRewardPopupManager_R52>());
    if (state.Target == Kind::TrainerSlot || state.Target == Kind::Trainer || state.Target == Kind::TrainerSlotSet) return false;
    if (state.Target != Kind::TapObject) return bool(Find(state));
    return state.EntryFunctionCalls.Any([](const std::string& action) {
        const List<std::string> parts = SplitAndTrim(TutorialController::ParseFunctionCall(action).argument.value_or(""), ',');
        return !parts.empty() && FindGuidedTarget(parts[0]);
    });
}

// ---- The step's own

GuideScreen::HandFrom HandFromText(const std::string& text)
{
    return text == "TapEnhancedTopToBottom" ? GuideScreen::HandFrom::Above : GuideScreen::HandFrom::Below;
}

// In a battle moves and gems take no press while somebody acts.
static bool MayPress()
{
    const Ref<LKGame_R50> battle = SceneFlowManager::InBattleScene() ? LKGame_R50::Instance() : nullptr;
    return !battle || battle->CanAcceptUserInput(true, true, true);
}

static Found ButtonOf(const Found& target)
{
    Ref<Button> button = target->GetComponentBelow<Button>(Inactive::Include);
    if (!button) button = target->GetComponentAbove<Button>();
    return button ? Found(&button->GetObject()) : target;
}

static Found FindForced(LessonStep& step)
{
    const Found target = MayPress() ? step.forced.Find() : nullptr;
    return target ? ButtonOf(target) : nullptr;
}

static Found FindByKind(const TutorialState& state, LessonStep& step)
{
    constexpr double kEvery = 0.05; // s
    if (Clock::Real() < step.nextLook) return nullptr;
    step.nextLook = Clock::Real() + kEvery;
    for (const auto& finder : kFinders)
        if (finder.kind == state.Target) step.hand = HandFromText(IdOf(state, finder.handPlace));
    const Found target = LessonTargets::Find(state);
    return target ? ButtonOf(target) : nullptr;
}

void LessonTargets::Attach(const TutorialState& state, LessonStep& step)
{
    const bool isKnown = state.ObjectList.Any([](const Ref<TutorialObject>& target) { return bool(target); });
    if (isKnown) return;
    const Found target = step.isForced ? FindForced(step) : FindByKind(state, step);
    if (!target) return;
    TutorialObject& attached = TutorialObject::Attach(target, state.ID);
    if (!step.pressedInstead.empty()) attached.PressInstead(step.pressedInstead);
}

// One step speaks of the missions, which may still be on their way.
static bool AreMissionsMissing(const TutorialState& state)
{
    return state.ID == "Mission_Dialog2" && MissionManager::HasInstance() && !MissionManager::Instance()->currentMissionInfo();
}

bool LessonTargets::IsThere(const TutorialState& state, const LessonStep& step)
{
    if (AreMissionsMissing(state)) return false;
    const bool isKnown = state.ObjectList.Any([](const Ref<TutorialObject>& target) { return bool(target); });
    if (isKnown) return true;
    if (state.Target == Kind::TapObject) return false; // an action names it
    GuidedTarget hand = step.handTarget;
    return state.HideArrow() || state.PositionSet || (hand && hand.Find());
}

static bool IsInReach(const SceneObject& target)
{
    if (!target.HasRectTransform()) return true; // stands in the scene
    const Rect rect = target.GetRectTransform().GetRect();
    for (const Vector2 place : {Vector2{0.5f, 0.5f}, Vector2{0.2f, 0.5f}, Vector2{0.8f, 0.5f}, Vector2{0.5f, 0.2f}, Vector2{0.5f, 0.8f}}) {
        const Vector2 point = ToScreenPoint(target, {rect.x + rect.width * place.x, rect.y + rect.height * place.y, 0});
        const bool isOnScreen = point.x >= 0 && point.y >= 0 && point.x < Screen::Size().x && point.y < Screen::Size().y;
        if (!isOnScreen) continue; // a bar that has left still catches touches there
        for (Ref<SceneObject> hit = EventSystem::Current().RayCast(point).object; hit; hit = hit->GetParent())
            if (hit.get() == &target) return true;
    }
    return false;
}

bool LessonTargets::IsInReach(const LessonStep& step)
{
    return step.allowed.Any([](const Ref<SceneObject>& target) { return target && ::IsInReach(*target); });
}
