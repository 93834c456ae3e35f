#include "battle/fight/FightPackages.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/LoadingScreenController.h"
#include "battle/fight/AnimationPackages.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/core/Any.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/BossBreakerItem.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/VictoryAnimData.h"
#include "superstars/rows/WrestlerData.h"

// WrestlerFightController_R50: the moves, idles and victories of the superstars in this battle. Templates of clips are copied,
// read into the controllers that all superstars share, and destroyed again.

static bool IsBossBattleWithTeammates()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    return BattleConnectionManager_R50::IsBossBattleMode() && !ZQXLODManager::IsLowEndDevice() && game && !game->listTeammateFB.empty();
}

// ---- Which animations there are

void WrestlerFightController_R50::PopulateAbilityAnimationList(const Ptr<PlayerState>& player)
{
    if (!player) return;
    auto add = [&](std::string_view name, AnimationOwner owner) { // the first owner of a name keeps it
        if (name.empty() || RuntimeAbilityAnimationDict.Contains(name)) return false;
        RuntimeAbilityAnimationDict.Set(std::string(name), std::move(owner));
        return true;
    };
    const bool isBossBattle = BattleConnectionManager_R50::IsBossBattleMode();
    if (isBossBattle && player->Type == PlayerType::Opponent) {
        for (const Ptr<BossAbilityItem>& move : player->UniqueBossAbilitySet) {
            const Ptr<BossAbilityData> row = move ? move->Form : nullptr;
            if (row && add(row->NormalAnimation, {.bossAbility = row})) add(row->FinisherAnimation, {.bossAbility = row});
        }
        return;
    }
    for (const Ptr<AbilityState>& move : player->AbilitySet)
        if (move && move->Item && move->Item->Form) add(move->Item->Form->AnimTrigger(), {.ability = move->Item->Form});
    const Ptr<BossBreakerItem>& breaker = player->Wrestler ? player->Wrestler->equipedBossBreaker : nullptr;
    if (!isBossBattle || !breaker || !breaker->Form) return;
    const bool isForThree = IsBossBattleWithTeammates() && breaker->Form->HasAnim3SS();
    add(isForThree ? breaker->Form->animation3SSName() : breaker->Form->animationName(), {.bossBreaker = breaker->Form});
}

// ---- Moves

// Who leaves a battle that still loads leaves bundles open.
void WrestlerFightController_R50::OnDestroyed()
{
    for (const auto& [name, owner] : RuntimeAbilityAnimationDict) {
        if (owner.ability) owner.ability->UnloadAbilityAssetBundle();
        else if (owner.bossAbility) owner.bossAbility->UnloadAbilityAssetBundle();
        else if (owner.bossBreaker) owner.bossBreaker->UnloadAbilityAssetBundle();
    }
    for (const Ptr<VictoryAnimData>& row : VictoryList) row->UnloadRosterAssetBundle();
    Singleton::OnDestroyed();
}

// The controllers of all superstars; mostly they share one.
static List<Ptr<AnimatorController>> ControllersOf(const List<Ref<WrestlerModel>>& models)
{
    List<Ptr<AnimatorController>> controllers;
    for (const Ref<WrestlerModel>& model : models) {
        const Ptr<AnimatorController> controller = model && model->animator ? model->animator->GetController() : nullptr;
        if (controller && !controllers.Contains(controller)) controllers.Add(controller);
    }
    return controllers;
}

static Ptr<AnimatorController> RigController()
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    return camera && camera->StyleCam.CamAlignNodeAnim ? camera->StyleCam.CamAlignNodeAnim->GetController() : nullptr;
}

// Copies a template below the fight for as long as `use` reads it.
template <class Package, class F>
static bool WithPackage(SceneObject& parent, const Ref<SceneObject>& source, F use)
{
    if (!source) return false;
    const Ref<SceneObject> copy = Instantiate(source, &parent);
    if (const Ref<Package> package = copy->GetComponent<Package>()) use(*package);
    DestroySoon(copy);
    return true;
}

static Ref<SceneObject> LoadPackage(const Ptr<Bundle>& bundle, const std::string& path)
{
    const Ptr<TemplateAsset> loaded =
        As<TemplateAsset>(ZQXResourceManager::LoadResource(bundle, path, AssetBundleType::OnDemandBundle, true));
    return loaded ? loaded->GetRoot() : nullptr;
}

static FightControllers ControllersOf(const WrestlerFightController_R50& fight)
{
    return {ControllersOf(fight.AllWrestlers), RigController(), fight.mEnvironmentAnim ? fight.mEnvironmentAnim->GetController() : nullptr};
}

// `row`: of a superstar's move.
static void LoadAnimationPackage(const AbilityAnimationPackage& package, const FightControllers& to, int slot, const Ptr<AbilityData>& row)
{
    for (const Ptr<AnimatorController>& controller : to.fighters) ReplaceClips(controller, package.ForFighters(slot));
    if (package.Ability_C && row) row->IsMultiActorAbility = true;
    ReplaceClips(to.rig, package.ForRig(slot));
    ReplaceClips(to.ring, {{FormatAbilityIndex("Ability_", slot, "_Ring"), package.Rope}});
}

Routine LoadRuntimeAbilityAnimSingleCo(Ref<SceneObject> parent, FightControllers to, int slot, Ptr<AbilityData> row)
{
    if (!row->abilityAnimBundle()) co_await AbilityData::LoadAbilityAssetBundleRoutine(row, nullptr, {});
    const std::string name(row->AnimTrigger());
    const Ref<SceneObject> source = row->abilityAnimBundle() ? LoadPackage(row->abilityAnimBundle(), "Abilities/" + name) : nullptr;
    if (!parent) co_return;
    if (!WithPackage<AbilityAnimationPackage>(*parent, source, [&](const auto& package) { LoadAnimationPackage(package, to, slot, row); }))
        LogWarning("There is no animation " + name);
    co_await NextFrame();
}

Routine WrestlerFightController_R50::LoadBossRuntimeAbilityAnimSingleCo(int index, std::string name, Ptr<BossAbilityData> row)
{
    const bool isNormal = name == row->NormalAnimation;
    auto bundle = [&] { return isNormal ? row->normalAnimBundle() : row->finishAnimBundle(); };
    if (!bundle()) {
        if (isNormal) co_await BossAbilityData::LoadNormalAnimAssetBundleCR(row, nullptr, {});
        else co_await BossAbilityData::LoadFinishAnimAssetBundleCR(row, nullptr, {});
    }
    if (!WithPackage<AbilityAnimationPackage>(GetObject(), LoadPackage(bundle(), "Abilities/" + name),
            [&](const auto& package) { LoadAnimationPackage(package, ControllersOf(*this), index + 1, nullptr); }))
        LogWarning("There is no animation of the boss's move " + row->ID);
    co_await NextFrame();
}

Routine WrestlerFightController_R50::LoadBossBreakerRuntimeAbilityAnimSingleCo(int index, std::string, Ptr<BossBreakerData> row)
{
    const bool isForThree = IsBossBattleWithTeammates();
    if (!row->abilityAnimBundle()) co_await BossBreakerData::LoadAbilityAssetBundleRoutine(row, nullptr, {}, isForThree);
    const std::string_view name = isForThree && row->HasAnim3SS() ? row->animation3SSName() : row->animationName();
    const bool found =
        WithPackage<AbilityAnimationPackage>(GetObject(), LoadPackage(row->abilityAnimBundle(), "Abilities/" + std::string(name)),
            [&](const auto& package) { LoadAnimationPackage(package, ControllersOf(*this), index + 1, nullptr); });
    if (!found) LogWarning(GetObject().GetName() + " has no animation for the boss breaker " + std::string(row->ID));
    // The third actor plays the same clips.
    const Ref<WrestlerModel> teammate = found && isForThree ? LKGame_R50::Instance()->listTeammateFB[0] : nullptr;
    const List<Ptr<AnimatorController>> controllers = ControllersOf(AllWrestlers);
    if (teammate && teammate->animator && !controllers.empty()) teammate->animator->SetController(controllers[0]->Copy());
    co_await NextFrame();
}

void WrestlerFightController_R50::LoadRuntimeAbilityAnimations() { StartRoutine(LoadRuntimeAbilityAnimationsCo()); }

Routine WrestlerFightController_R50::LoadRuntimeAbilityAnimationsCo()
{
    const bool isBossBattle = BattleConnectionManager_R50::IsBossBattleMode();
    int i = 0;
    const auto animations = RuntimeAbilityAnimationDict;
    for (const auto& [name, owner] : animations) {
        if (owner.ability) co_await LoadRuntimeAbilityAnimSingleCo(GetObject(), ControllersOf(*this), i + 1, owner.ability);
        else if (isBossBattle && owner.bossAbility) co_await LoadBossRuntimeAbilityAnimSingleCo(i, name, owner.bossAbility);
        else if (isBossBattle && owner.bossBreaker) co_await LoadBossBreakerRuntimeAbilityAnimSingleCo(i, name, owner.bossBreaker);
        i++;
    }
    UpdateMechanimPlayerIndex(true);
    while (LoadingScreenController::Instance() && !LoadingScreenController::Instance()->IsPreloadDone()) co_await NextFrame();
    AbilityDataManager::Instance().UnloadAllAbilities();
    if (!isBossBattle) co_return;
    BossAbilityDataManager::Instance().UnloadAllAbilities();
    BossBreakerDataManager::Instance().UnloadAllAbilities();
}

// ---- Idles

bool WrestlerFightController_R50::AreThereAnyPlayersOfThisSize(PlayerType side, int bodySize)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game) return false;
    return (side == PlayerType::User ? game->UserPlayers : game->OpponentPlayers).Any([&](const Ptr<PlayerState>& player) {
        return player && player->Wrestler && player->Wrestler->Form->Group() == bodySize;
    });
}

void WrestlerFightController_R50::LoadRuntimeIdleAnimations()
{
    const Ref<Animator> target = Wrestlers[0] ? Wrestlers[0]->animator : nullptr;
    auto sizesOf = [this](PlayerType side) {
        return std::array{
            AreThereAnyPlayersOfThisSize(side, 0), AreThereAnyPlayersOfThisSize(side, 1), AreThereAnyPlayersOfThisSize(side, 2)};
    };
    if (target) LoadIdlePackages(GetObject(), target->GetController(), sizesOf(PlayerType::User), sizesOf(PlayerType::Opponent));
}

static void LoadIdleAnimationPackage(SceneObject& parent, const Ptr<AnimatorController>& to, const std::string& pairing, int index)
{
    WithPackage<IdleAnimationPackage>(parent, ZQXResourceManager::LoadTemplate("Idles/" + pairing),
        [&](const IdleAnimationPackage& package) { ReplaceClips(to, package.ForFighters(index + 1)); });
}

void LoadIdlePackages(SceneObject& parent, const Ptr<AnimatorController>& to, std::array<bool, 3> own, std::array<bool, 3> others)
{
    static constexpr const char* kSizes[] = {"Small", "Medium", "Large"};
    static constexpr int kIndexes[3][3] = {{1, 2, 3}, {4, 0, 5}, {6, 7, 8}}; // none for two of medium size
    for (size_t a : {0, 1, 2}) {
        for (size_t b : {0, 1, 2}) {
            if (kIndexes[a][b] == 0 || !own[a] || !others[b]) continue;
            const std::string one = kSizes[a], two = kSizes[b];
            LoadIdleAnimationPackage(parent, to, one + "_" + two, kIndexes[a][b]);
            if (a != b) LoadIdleAnimationPackage(parent, to, two + "_" + one, kIndexes[b][a]);
        }
    }
}

// ---- Victories

void WrestlerFightController_R50::SetupRandomVictoryLists() { VictoryList = VictoryAnimDataManager::Instance().GetVictoryLists(); }

// What belongs to a team as it is, else, unless it must match, to its first (target 0) or second superstar. Of several such rows the
// last one counts.
Ptr<VictoryAnimData> WrestlerFightController_R50::FindExlusiveVictory(const List<Ptr<PlayerState>>& team, bool mustMatch, int targetIndex)
{
    List<Ptr<WrestlerItem>> wrestlers;
    for (const Ptr<PlayerState>& player : team) wrestlers.Add(player ? player->Wrestler : nullptr);
    VictoryAnimDataManager& rows = VictoryAnimDataManager::Instance();
    Ptr<VictoryAnimData> found = rows.FindExlusiveVictory(wrestlers, /*mustMatch*/ true, targetIndex);
    if (found || mustMatch || wrestlers.Count() < 2 || !wrestlers[0] || !wrestlers[1] ||
        LKGame_R50::GetSpecialMatchType() == SpecialMatchType::Single)
        return found;
    const std::string_view own = wrestlers[size_t(targetIndex)]->Form->GroupID();
    for (const Ptr<VictoryAnimData>& row : rows.GetDatabase()) {
        const bool isFirst = targetIndex == 0;
        if (row->Exclusive && row->Tag && (isFirst ? row->WrestlerA_GroupID : row->WrestlerB_GroupID) == own &&
            (isFirst ? row->WrestlerB_GroupID : row->WrestlerA_GroupID).empty())
            found = row;
    }
    return found;
}

Ptr<VictoryAnimData> WrestlerFightController_R50::GetRandomVictory() const
{
    return VictoryList.empty() ? nullptr : VictoryList[size_t(Random::Below(VictoryList.Count()))];
}

Routine WrestlerFightController_R50::LoadRuntimeVictoryAnimations()
{
    SetupRandomVictoryLists();
    if (const Ref<LKGame_R50>& game = LKGame_R50::Instance()) {
        co_await LoadVictoryAnimations(game->UserPlayers, 0);
        co_await LoadVictoryAnimations(LKGame_R50::Instance()->OpponentPlayers, 1);
    }
    LogInfo("EEEEE : Load All Victory Packages Done");
    UpdateMechanimPlayerIndex(true);
    UpdateMechanimLayersForSize(-1, -1);
    EmptyResetNonActiveWrestlers();
    VictoryAnimDataManager::Instance().UnloadAllVictoryAssetBundles();
}

// A row that belongs to the team, else one that is drawn. Matches that are neither single nor for tag teams go by the rules of
// single ones; a side without any row keeps the usual clips.
Routine WrestlerFightController_R50::LoadVictoryAnimations(List<Ptr<PlayerState>> team, int side)
{
    VictoryAnimDataManager& rows = VictoryAnimDataManager::Instance();
    if (const Ptr<VictoryAnimData> exact = FindExlusiveVictory(team, /*mustMatch*/ true, 0)) {
        co_await LoadVictoryPrefab(exact, side, /*excludeA*/ false);
        co_return;
    }
    const Ptr<VictoryAnimData> first = FindExlusiveVictory(team, false, 0), second = FindExlusiveVictory(team, false, 1);
    if (rows.SelectedVictories.empty()) rows.ResetRandomVictory();
    rows.SetRandomVictory(side);
    const Ptr<VictoryAnimData> drawn = side < rows.SelectedVictories.Count() ? rows.SelectedVictories[size_t(side)] : nullptr;
    co_await LoadVictoryPrefab(first ? first : drawn, side, /*excludeA*/ false);
    co_await LoadVictoryPrefab(second ? second : drawn, side, /*excludeA*/ true);
    co_await NextFrame();
}

// The package's own way of loading.
void WrestlerFightController_R50::LoadAnimationPackage2(
    VictoryAnimationPackage& package, const Ref<Animator>& target, int slot, bool excludeA)
{
    if (!target) return;
    package.LoadAnimationPackage(target, slot, excludeA);
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    if (camera) package.LoadAnimationPackage(camera->StyleCam.CamAlignNodeAnim, slot, false);
    package.LoadAnimationPackage(mEnvironmentAnim, slot, false);
}

Routine WrestlerFightController_R50::LoadVictoryPrefab(Ptr<VictoryAnimData> row, int side, bool excludeA)
{
    if (!row) co_return;
    const std::string path = "Victories/" + row->TemplateFileName;
    Ref<SceneObject> source;
    if (ZQXResourceManager::IsUsingAssetBundles()) {
        if (!row->victoryAssetBundle()) co_await VictoryAnimData::LoadVictoryAssetBundleRoutine(row, nullptr, {});
        source = LoadPackage(row->victoryAssetBundle(), path);
        if (!source) LogWarning("There is no victory " + row->TemplateFileName);
    } else source = ZQXResourceManager::LoadTemplate(path);

    WithPackage<VictoryAnimationPackage>(GetObject(), source, [&](const VictoryAnimationPackage& package) {
        const List<Ref<WrestlerModel>>& models = WrestlersByType[size_t(side)];
        const int count = LKGame_R50::GetSpecialMatchType() == SpecialMatchType::TagTeam ? 2 : 1;
        for (int i = 0; i < count && i < models.Count(); i++) {
            if (!models[size_t(i)] || !models[size_t(i)]->animator) continue;
            ReplaceClips(models[size_t(i)]->animator->GetController(), package.ForFighters(side + 1, excludeA));
            ReplaceClips(RigController(), package.ForRig(side + 1));
            if (mEnvironmentAnim)
                ReplaceClips(mEnvironmentAnim->GetController(), {{"Gen_Victory_Rope_Dummy_0" + std::to_string(side + 1), package.Rope}});
        }
    });
    LogInfo("EEEEE : Load Victory Package Done for " + row->ID);
}
