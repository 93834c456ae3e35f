#include "campaign/MapCylinderController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/R34TopMenuManager.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "campaign/CampaignEvents.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/map/MapTheme.h"
#include "campaign/MapCylinderLoader.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/MapThemeData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Reset.h"
#include "engine/render/Camera.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/ScreenReports.h"
#include "ui/TemplateParts.h"

static const OnReload s_reset([] { MapCylinderController::QuestMapDirectJumpInProcess = false; });

DESCRIBE(MapCylinderController)
{
    FIELDS(QuestNodePrefab, QuestNodePrefabUniversal, QuestBossNodePrefab, CornerNodePrefab, VipQuestBossNodePrefab, VipQuestNodePrefab)
    FIELDS(PortraitPrefab, PortraitSpawnParent, StarPrefab, StarSpawnParent)
    FIELDS(QuestClearVFX, QuestUnlockVFX, QuestClickVFX, BossQuestClickVFX, BossQuestUnlockVFX, BossQuestClearVFX)
    FIELDS(LineWidth, LineSegmentPerMeter, BaseLineMaterial, WalkLineMaterial)
    FIELDS(QuestClearSound, QuestUnlockSound, QuestClickSound, LineLoopSound, SoundResetChapter)
    FIELDS(enforcerButton, leaderBoardButton, grandTourIcon, enforcerSlotCountValue, leaderboardRankLbl)
    FIELDS(resetAnimPanel, goForceOutBtn, inOutPanelAnim, flareAnim)
    OPTIONAL_FIELDS(bossNodeR46Tex, normalNodeR46Tex, TravelSpeed)
    BUTTONS(OnClickEnforcer, OnClickLeaderboard, ForcePlayOutAnim)
    OPERATIONS(MenuShowFunc, MenuHideFunc)
}

Ref<MapCylinderController> MapCylinderController::Instance()
{
    const Ref<MapCylinderLoader> loader = MapCylinderLoader::Instance();
    return loader ? loader->MapCylinderController() : nullptr;
}

bool MapCylinderController::HasInstance() { return MapCylinderLoader::HasInstance() && MapCylinderLoader::Instance()->HasMap(); }

void MapCylinderController::ForceStart()
{
    if (std::exchange(isStartFuncCalled, true)) return;
    MakeGrid();
    ICMultiplayerEvent::OnUpdateNewPveProgress_R46 += Bind(this, &MapCylinderController::OnJoinChapter);
}

void MapCylinderController::OnDestroyed()
{
    ICMultiplayerEvent::OnUpdateNewPveProgress_R46 -= Bind(this, &MapCylinderController::OnJoinChapter);
}

// ---- Loading

static Ptr<MapNodeTemplateData> MapOf(const Ptr<ChapterData>& chapter)
{
    const Ref<ChapterManager>& maps = ChapterManager::Instance();
    return maps && chapter ? maps->GetChapterMapTemplateData(chapter->ID, 0) : nullptr;
}

static Ptr<MapThemeData> ThemeOf(const Ptr<MapNodeTemplateData>& map)
{
    return map ? MapThemeDataManager::Instance().GetData(map->BGTheme) : nullptr;
}

void MapCylinderController::LoadMapLayoutData(const Ptr<ChapterData>& chapter)
{
    if (const Ptr<MapNodeTemplateData> map = MapOf(chapter)) map->LoadLayout();
}

void MapCylinderController::Populate(const Ptr<ChapterData>& chapter)
{
    LeagueLocked = false;
    m_load.Stop();
    if (chapter) m_load = StartRoutine(Load(chapter));
}

Routine MapCylinderController::Load(Ptr<ChapterData> chapter)
{
    const ICWaitIndicator::Hold ring(/*locksInput=*/false);
    leagueID = chapter->ID;
    mapLoaded = true;
    const Ptr<MapThemeData> theme = ThemeOf(MapOf(chapter));
    if (theme && ZQXResourceManager::IsUsingAssetBundles() && !theme->mapAssetBundle()) {
        mapAssetBundleName = theme->GetMapAssetBundleName();
        co_await MapThemeData::LoadMapAssetBundleCoroutine(theme, nullptr, {});
    }
    co_await NextFrame();
    if (mapLoaded) {
        mapAssetBundleName.clear();
        Guarded("the map of " + std::string(chapter->ID), [&] { DoPopulate(chapter); });
    }
    if (const Ref<TopMenuTitleBarController> title = TopMenuTitleBarController::Instance()) title->ForceShowHomeButton();
    if (const Ref<R34TopMenuManager> top = R34TopMenuManager::Instance()) top->HideProfileBar();
    co_await NextFrame(); // the first picture of a theme takes its time
}

void MapCylinderController::DoPopulate(const Ptr<ChapterData>& chapter)
{
    isTicketedEventR46 = chapter && chapter->IsTicketedEventR46();
    IsUnlockFinished = false;
    const Ptr<MapNodeTemplateData> own = chapter ? chapter->MapTemplateData() : nullptr;
    isPremiumCylinder = own && own->BGTheme == "R25PremiumCity";
    CurrentChapter = chapter;

    PopulateEnforcer();
    PlayerInfoScript::Books().currentChapter = chapterR46; // what the map's signs tell; whoever came by a link has chosen no tour
    PopulateLeaderboard();
    UpdateQuestLockTile();
    UpdateGrandTourUI();

    const Ref<FightCardManager> cards = FightCardManager::Instance();
    currentFightCard = cards && chapter ? cards->GetFightCardOfChapterID(chapter->ID) : nullptr;
    if (const Ref<TopMenuTitleBarController> title = TopMenuTitleBarController::Instance()) {
        title->CheckCylinderFightCard();
        if (currentFightCard) title->ShowFightCardInfo(true);
    }
    if (MapCam) MapCam->SetComponentEnabled(true);
    Switch(CylinderRootNode, true);
    SetActiveFor2DCanvas(true);
    CleanMap();

    LoadMapLayoutData(chapter);
    const Ptr<MapNodeTemplateData> map = MapOf(chapter);
    const Ptr<MapThemeData> theme = ThemeOf(map);
    if (!map) LogWarning("The chapter " + std::string(chapter ? chapter->ID : "") + " has no map.");
    else MakeNodes(*map, theme);
    if (theme) MakeScenery(theme, /*isInvasionMap=*/false);

    UpdateQuestMapNodeUnlockStatus();
    for (int i = 0; i < MapNodeScripts.Count(); ++i) {
        MapCylinderNodeScript& node = *MapNodeScripts[size_t(i)];
        node.linearIndex = i;
        node.Populate(nullptr, bossNodeR46Tex, normalNodeR46Tex);
    }
    if (theme && theme->mapAssetBundle()) MapThemeData::UnloadMapAssetBundle(theme);
    RefreshMapVisualForAll(false);

    ReturnFocus(/*alsoWhenJoined=*/true);
    if (!StartUnlockedWalkline) m_presentation = StartRoutine(UnlockSequenceCheckSequence());
    ShowFactionXPPresentation();
    if (TutorialController::HasInstance() && TutorialController::IsFTUEComplete() &&
        !TutorialController::Instance()->IsBlockComplete("FemalePVE") && IsFemaleOnlyBook())
        StartFemaleQuestTutorial();
}

Ref<SceneObject> MapCylinderController::NodeTemplateFor(const MapNodeClass& node, const Ptr<MapThemeData>& theme) const
{
    const auto building = [](const List<std::string>& names) -> Ref<SceneObject> {
        return names.empty() ? nullptr : ZQXResourceManager::LoadTemplate(names[size_t(Random::Below(names.Count()))]);
    };
    switch (node.NodeType) {
    case CylinderMapNodeType::Corner: return CornerNodePrefab;
    case CylinderMapNodeType::Building8x8: return theme ? building(theme->BuildingPrefab8x8) : nullptr;
    case CylinderMapNodeType::Building8x4: return theme ? building(theme->BuildingPrefab8x4) : nullptr;
    default: break;
    }
    const bool isUniversal = node.Quest && node.Quest->isUniversalNode();
    if (!node.IsBoss) return isPremiumCylinder ? VipQuestNodePrefab : isUniversal ? QuestNodePrefabUniversal : QuestNodePrefab;
    if (isUniversal) return QuestNodePrefabUniversal;
    if (const Ref<SceneObject> arena = theme ? LoadThemeTemplate(*theme, theme->BossNodePrefab) : nullptr) return arena;
    return isPremiumCylinder ? VipQuestBossNodePrefab : QuestBossNodePrefab;
}

void MapCylinderController::MakeNodes(MapNodeTemplateData& map, const Ptr<MapThemeData>& theme)
{
    for (const auto& [id, data] : map.MapNodesAssignDict()) {
        const Ref<SceneObject> cell = GetGridObject(data->Col, data->Row);
        const bool isQuest = data->NodeType == CylinderMapNodeType::Quest;
        if (!cell || (isQuest && !data->Quest)) {
            if (isQuest)
                LogWarning("The map " + std::string(map.ID) + " leaves out " + id + ", which has no " + (cell ? "quest." : "place."));
            continue;
        }
        if (isQuest) data->Quest->SetChapter(CurrentChapter);
        const Ref<SceneObject> look = NodeTemplateFor(*data, theme);
        if (!look) continue;
        const Ref<SceneObject> object = PutOnGround(look, cell, data->IsBoss);
        if (const Ref<MapCylinderNodeScript> node = object->GetComponent<MapCylinderNodeScript>()) {
            node->MapNodeData = data;
            node->FixShader();
            MapNodeScripts.Add(node);
        }
        if (data->NodeType == CylinderMapNodeType::Building8x8 || data->NodeType == CylinderMapNodeType::Building8x4)
            tintableObjects.Add(object);
    }
}

void MapCylinderController::CleanMap()
{
    for (const Ref<MapCylinderNodeScript>& node : MapNodeScripts)
        if (node) node->RemoveDependencies();
    ClearGround();
    tintableObjects.clear();
    MapNodeScripts.clear();
    MapCylinderNodeScript::ClickedTile = nullptr;
    mQuestSelected = false;
    mapAssetBundleName.clear();
}

// ---- Finding nodes

Ref<MapCylinderNodeScript> MapCylinderController::GetQuestNode(std::string_view questId) const
{
    return MapNodeScripts.Find(
        [&](const auto& node) { return node && node->MapNodeData->Quest && node->MapNodeData->Quest->ID == questId; });
}

Ref<SceneObject> MapCylinderController::GetQuestObject(std::string_view questId) const
{
    const Ref<MapCylinderNodeScript> node = GetQuestNode(questId);
    return node ? &node->GetObject() : nullptr;
}

Ref<MapCylinderNodeScript> MapCylinderController::GetQuestByName(std::string_view levelNumber) const
{
    return MapNodeScripts.Find(
        [&](const auto& node) { return node && node->MapNodeData->Quest && node->MapNodeData->Quest->LevelNo() == levelNumber; });
}

Ref<MapCylinderNodeScript> MapCylinderController::GetMapNodeScript(int index) const
{
    return index >= 0 && index < MapNodeScripts.Count() ? MapNodeScripts[size_t(index)] : nullptr;
}

List<Ref<MapCylinderNodeScript>> MapCylinderController::GetNextNodes(const MapCylinderNodeScript& node) const
{
    List<Ref<MapCylinderNodeScript>> next;
    for (const Ptr<QuestData>& quest : node.NextQuests)
        if (const auto found = MapNodeScripts.Find([&](const auto& other) { return other && other->MapNodeData->qid == quest->ID; }))
            next.Add(found);
    return next;
}

Ref<MapCylinderNodeScript> MapCylinderController::GetNextNode(const MapNodeClass& node) const
{
    const auto isIt = [&](const Ref<MapCylinderNodeScript>& other) {
        if (!other || !other->IsComponentRunning()) return false;
        const MapNodeClass& data = *other->MapNodeData;
        return DebugQuestNodeIndex.empty() ? data.Quest && node.Quest && data.Quest->ID == node.Quest->ID
                                           : data.NodeIndex == DebugQuestNodeIndex;
    };
    const Ref<MapCylinderNodeScript> found = MapNodeScripts.Find(isIt);
    return found ? found->GetNextPrimalyQuest() : nullptr;
}

Ref<MapCylinderNodeScript> MapCylinderController::FirstQuestNode(bool onlyOpen) const
{
    return MapNodeScripts.Find([&](const Ref<MapCylinderNodeScript>& node) {
        if (!node || !node->IsQuestNode() || !node->MapNodeData->Quest) return false;
        return !onlyOpen || node->ProgressionStatus() == MapProgression::Unlocked;
    });
}

bool MapCylinderController::ShowQuestInfo(std::string_view questId)
{
    const Ref<MapCylinderNodeScript> node = GetQuestNode(questId);
    if (!node || MapCylinderNodeScript::ClickedTile) return false;
    node->OnClickQuestNode(/*isAutoSelecting=*/false, /*shouldRotateCylinder=*/true);
    return true;
}

// ---- How far the player has come

bool MapCylinderController::IsChapterJoined() const
{
    const Ptr<ChapterProgress_R46> progress =
        CurrentChapter ? PVEUtils_R46::GetChapterProgressById(CurrentChapter->ID, PlayerInfoScript::Player().GameDifficulty) : nullptr;
    return progress && progress->Joined;
}

void MapCylinderController::UpdateQuestMapNodeUnlockStatus()
{
    if (isTicketedEventR46) return UpdateQuestMapNodeUnlockStatus_R46();
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const List<Ptr<WrestlerItem>> roster = QuestData::GetWrestlerListForEnterQuest();
    bool isEntry = !LeagueLocked;
    for (const Ref<MapCylinderNodeScript>& node : MapNodeScripts) {
        if (!node || !node->IsQuestNode() || !node->MapNodeData->Quest) continue;
        MapNodeClass& data = *node->MapNodeData;
        if (std::exchange(isEntry, false)) {
            if (!progress.IsQuestUnlocked(difficulty, data.Quest, CurrentChapter)) progress.AddQuestToCompList(difficulty, data.Quest, -1);
            PlaySound(QuestUnlockSound);
        }
        int stars = 0;
        if (!progress.GetQuestStarCount(difficulty, data.Quest, stars)) data.ProgressionStatus = MapProgression::Locked;
        else if (stars >= 1) data.ProgressionStatus = MapProgression::Completed;
        else if (LeagueLocked) data.ProgressionStatus = MapProgression::Locked; // the server tells the first quest of each tour
        else data.ProgressionStatus = data.Quest->CanFightThisMatch(roster) ? MapProgression::Unlocked : MapProgression::UnlockedCantPlay;
    }
}

void MapCylinderController::UpdateQuestMapNodeUnlockStatus_R46()
{
    if (!CurrentChapter) return;
    chapterProgress = PVEUtils_R46::GetChapterProgressById(CurrentChapter->ID, PlayerInfoScript::Player().GameDifficulty);
    for (const Ref<MapCylinderNodeScript>& node : MapNodeScripts) {
        if (!node || !node->IsQuestNode()) continue;
        MapNodeClass& data = *node->MapNodeData;
        node->questProgressR46 = chapterProgress ? PVEUtils_R46::GetQuestProgressById(chapterProgress, data.qid) : nullptr;
        data.ProgressionStatus = node->questProgressR46 ? node->questProgressR46->ProgressionStatus : MapProgression::Locked;
    }
}

void MapCylinderController::RefreshMapVisualForAll(bool updateStatus)
{
    if (updateStatus) UpdateQuestMapNodeUnlockStatus();
    for (const Ref<MapCylinderNodeScript>& node : MapNodeScripts) {
        if (!node) continue;
        node->RefreshOverlay();
        node->RefreshLineStatus();
        node->RefreshQuestSelectedStatus();
    }
}

void MapCylinderController::ShowProgress()
{
    UpdateQuestMapNodeUnlockStatus();
    Empty(StarSpawnParent);
    Empty(PortraitSpawnParent);
    for (const Ref<MapCylinderNodeScript>& node : MapNodeScripts) {
        node->PopulateMapStar();
        node->PopulateMapPortrait();
        node->SetInitialStatus();
    }
    RefreshMapVisualForAll(false);
    ReturnFocus(/*alsoWhenJoined=*/false);
}

// To the quest that was fought last. What comes later in here turns the map away from what came before.
void MapCylinderController::ReturnFocus(bool alsoWhenJoined)
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    if (progress.LastActiveQuest.empty() && !currentFightCard) return;
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(progress.LastActiveQuest, difficulty);
    const Value news = quest ? progress.GetQuestDictInNewList(difficulty, quest, false) : Value();
    const bool isJoined = alsoWhenJoined && isTicketedEventR46 && IsChapterJoined();
    if (news.IsMap() && (isJoined || news.Contains(LKPVEProgressionData::CLEAR_FIRSTTIME_KEY))) {
        StartUnlockedWalkline = true;
        progress.ClearAllFlagInChapter(LKPVEProgressionData::CLEAR_FIRSTTIME_KEY, difficulty, quest->Chapter());
        const Ref<MapCylinderNodeScript> node = GetQuestNode(quest->ID);
        if (node && node->ProgressionStatus() != MapProgression::Locked) StartCylinderMoveAnimation(node, 0);
    }
    if (currentFightCard) StartCylinderMoveAnimation(GetMapNodeScript(currentFightCard->GetNextUnlockedQuestIndex()), 0);
    if (alsoWhenJoined && isTicketedEventR46) {
        const Ref<MapCylinderNodeScript> open = FirstQuestNode(/*onlyOpen=*/true);
        StartCylinderMoveAnimation(open ? open : FirstQuestNode(/*onlyOpen=*/false), 0);
    }
}

void MapCylinderController::UpdateUIForSelectedGender()
{
    const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (const Ref<MapCylinderNodeScript> node = quest ? GetQuestNode(quest->ID) : nullptr) node->RefreshPortraitTile(true);
}

void MapCylinderController::ReSelectCurrentSelectedQuest(const Ptr<QuestData>& quest)
{
    SetActiveFor2DCanvas(true);
    if (quest) StartCylinderMoveAnimation(quest->ID, 0.01f);
}

// ---- Coming and going

// One screen may lie over it. The links beside the map don't count.
bool MapCylinderController::IsInView()
{
    if (!UIManager::Instance()) return false;
    int depth = 0;
    for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens()) {
        const std::string& name = screen->m_PrefabShortName;
        if (name == "frontEnd_event_info" || name == "frontEnd_cylinder") return true;
        if (name != "frontEnd_pve_sidebar" && ++depth > 1) return false;
    }
    return false;
}

void MapCylinderController::OnFrame()
{
    if (std::exchange(DebugPopulateMap, false)) {
        LeagueLocked = false;
        DoPopulate(ChapterDataManager::Instance().GetData("League_QXN"));
    }
    if (DebugForceCleanMap) {
        DebugForceCleanMap = false;
        CleanMap();
    }
    const bool isAsked = DebugFirstClearedFlow && !m_presentation; // its end clears it
    if (std::exchange(StartUnlockedWalkline, false) || isAsked) {
        m_presentation.Stop();
        m_presentation = StartRoutine(FirstTimeClearedPresentation());
    }
    const bool isInView = IsInView();
    Switch(CylinderRootNode, isInView);
    SetActiveFor2DCanvas(isInView);
    if (IsUnlockFinished && !std::exchange(LPTriggerDone, true))
        LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_map", "", "");
}

void MapCylinderController::MenuHideFunc()
{
    if (TutorialController::IsInFirstSteps()) CleanMap();
    EndPresentation();
    SetActiveFor2DCanvas(false);
    if (const Ref<PVEQuestInfoTileScript> info = FindOnStack<PVEQuestInfoTileScript>()) info->CloseEventInfo(false);
    if (MapCam) MapCam->SetComponentEnabled(false);
    PopulateEnforcer();
    PopulateLeaderboard();
    UpdateGrandTourUI();
    if (std::exchange(isQuestLocked, false) && TopMenuTitleBarController::Instance())
        TopMenuTitleBarController::Instance()->SetQuestLockedTile(false, "");
    Switch(CylinderRootNode, false);

    // A theme that is still on its way is given up with the routines that wait for it.
    mapAssetBundleName.clear();
    mapLoaded = false;
    StopRoutines();
    const Ptr<MapThemeData> theme = ThemeOf(MapOf(CurrentChapter));
    if (theme && theme->mapAssetBundle()) MapThemeData::UnloadMapAssetBundle(theme);
}
