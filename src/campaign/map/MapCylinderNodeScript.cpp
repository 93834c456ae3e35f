#include "campaign/map/MapCylinderNodeScript.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/map/MapPortraitTileScript.h"
#include "campaign/map/MapStarTileScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/MapThemeData.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/QuestData.h"
#include "core/IgnoreButtonInput.h"
#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Particles.h"
#include "engine/scene/Instantiate.h"
#include "factions/invasion/city/InvasionMapCylinderNodeScript_r28.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweener.h"

DESCRIBE(MapCylinderNodeScript)
{
    FIELDS(scaleFrom, scaleTo, ObjectsToEnableWhenUnlocked, ObjectsToEnableWhenSelected, ObjectsToEnableWhenCleared)
    OPTIONAL_FIELDS(ObjectToScaleWhenSelected, DebugUnlock)
}

bool MapCylinderNodeScript::IsQuestNode() const { return MapNodeData && MapNodeData->NodeType == CylinderMapNodeType::Quest; }
bool MapCylinderNodeScript::IsBoss() const { return MapNodeData && MapNodeData->IsBoss; }
MapProgression MapCylinderNodeScript::ProgressionStatus() const
{
    return MapNodeData ? MapNodeData->ProgressionStatus : MapProgression::Locked;
}

static bool IsTicketed(const MapNodeClass& node)
{
    return node.Quest && node.Quest->Chapter() && node.Quest->Chapter()->IsTicketedEventR46();
}

void MapCylinderNodeScript::OnCreated()
{
    m_map = MapCylinderController::Instance();
    const bool isOfInvasion = GetObject().GetName().find("Invasion") != std::string::npos;
    if (isOfInvasion) GetObject().GetOrAddComponent<InvasionMapCylinderNodeScript_r28>();
}

void MapCylinderNodeScript::Populate(const Ptr<MapNodeClass>& data, const Ptr<Texture>& bossTexture, const Ptr<Texture>& normalTexture)
{
    if (data) MapNodeData = data;
    NextQuests.clear();
    if (IsTicketed(*MapNodeData)) SwitchTextureR46(IsBoss() ? bossTexture : normalTexture);
    PopulateMapPortrait();
    PopulateMapStar();
    if (IsQuestNode() && !IsBoss()) DrawLine();
    SetInitialStatus();
}

void MapCylinderNodeScript::SwitchTextureR46(const Ptr<Texture>& texture)
{
    const Ref<SceneObject> body = FindChild(GetObject(), IsBoss() ? "Map_Node_Boss/Ring_Boss" : "Common_MapNode_Quest/MapNode_Quest");
    const Ref<Renderer> renderer = body ? body->GetComponent<Renderer>() : nullptr;
    if (renderer && texture && renderer->GetMaterial()) renderer->GetMaterial()->SetTexture("_MainTex", texture);
}

void MapCylinderNodeScript::OnFrame()
{
    if (DebugUnlock) RefreshOverlay();
    UpdateVisibility();
}

void MapCylinderNodeScript::RemoveDependencies()
{
    for (MapPath& path : m_paths) path.Clear();
    if (PortraitScript) DestroySoon(&PortraitScript->GetObject());
    if (StarScript) DestroySoon(&StarScript->GetObject());
    PortraitScript = nullptr;
    StarScript = nullptr;
}

// ---- Tiles

void MapCylinderNodeScript::PopulateMapPortrait()
{
    if (!IsQuestNode() || ProgressionStatus() == MapProgression::Locked || !m_map || !m_map->PortraitPrefab) return;
    PortraitScript = Instantiate(m_map->PortraitPrefab, m_map->PortraitSpawnParent)->GetComponent<MapPortraitTileScript>();
    PortraitScript->Populate(this, /*ignoreSwitchLoadout=*/false, /*forceShowOpponentPortrait=*/false);
}

void MapCylinderNodeScript::PopulateMapStar()
{
    if (!IsQuestNode() || !m_map || !m_map->StarPrefab) return;
    const Ref<SceneObject> tile = Instantiate(m_map->StarPrefab, m_map->StarSpawnParent);
    tile->SetAsFirstSibling();
    StarScript = tile->GetComponent<MapStarTileScript>();
    StarScript->Populate(this, questProgressR46);
}

void MapCylinderNodeScript::SetInitialStatus()
{
    if (!m_map) return;
    const PortraitShowStatus status = m_map->IsQuestNodeVisible(*this);
    if (PortraitScript) PortraitScript->SetInitialStatus(status);
    if (StarScript) StarScript->SetInitialStatus(status);
}

void MapCylinderNodeScript::UpdateVisibility()
{
    if (mVisibilityAutoUpdateLock || !m_map || (!StarScript && !PortraitScript)) return;
    const PortraitShowStatus status = m_map->IsQuestNodeVisible(*this);
    if (StarScript) StarScript->UpdateVisibility(status);
    if (PortraitScript) PortraitScript->UpdateVisibility(status);
}

void MapCylinderNodeScript::RefreshPortraitTile(bool ignoreSwitchLoadout)
{
    if (PortraitScript) PortraitScript->Populate(this, ignoreSwitchLoadout, /*forceShowOpponentPortrait=*/true);
}

void MapCylinderNodeScript::HidePortraitTile()
{
    if (PortraitScript) PortraitScript->ForceHide();
}

Vector2 MapCylinderNodeScript::GetProjectedUIPos() const
{
    return m_map && m_map->MapCam ? Vector2(m_map->MapCam->WorldToScreen(GetTransform().GetPosition())) : Vector2();
}

// ---- Look

Ptr<MapThemeData> MapCylinderNodeScript::Theme() const
{
    const Ref<ChapterManager>& maps = ChapterManager::Instance();
    const Ptr<ChapterData> chapter = MapNodeData->Quest ? MapNodeData->Quest->Chapter() : nullptr;
    const Ptr<MapNodeTemplateData> map = maps && chapter ? maps->GetChapterMapTemplateData(chapter->ID, 0) : nullptr;
    return map ? MapThemeDataManager::Instance().GetData(map->BGTheme) : nullptr;
}

static void SwitchWithTweens(const Ref<SceneObject>& object, bool on)
{
    if (!object) return;
    object->SetActive(on);
    for (const Ref<UITweener>& tween : object->GetComponentsBelow<UITweener>(Inactive::Include)) tween->SetComponentEnabled(on);
}

void MapCylinderNodeScript::RefreshOverlay()
{
    if (!IsQuestNode()) return;
    bool isLocked = ProgressionStatus() == MapProgression::Locked;
    if (std::exchange(DebugUnlock, false)) isLocked = currentLockState = !currentLockState;
    if (const Ref<ClipPlayer> idle = GetComponentBelow<ClipPlayer>(Inactive::Include)) {
        if (isLocked) idle->Stop();
        else if (!idle->IsPlaying()) idle->Play();
    }

    const Ptr<QuestData>& quest = MapNodeData->Quest;
    const Ptr<MapThemeData> theme = Theme();
    PathColor = Color(0.5f, 0.5f, 0.5f, 1);
    if (!isLocked) {
        if (quest && quest->ListSubMatchType().Contains(SpecialSubMatchType::Survival))
            PathColor = MiscParams::Instance().SurvivalPathColor;
        else if (IsBoss() || (quest && quest->isUniversalNode())) PathColor = Color();
        else if (theme) PathColor = theme->GetPathColor(MapNodeData->PathType);
    }
    VFXColor.clear();
    for (int i = 0; theme && i < 2; ++i) VFXColor.Add(theme->GetVFXColor(MapNodeData->PathType, i));
    for (const Ref<Renderer>& renderer : GetComponentsBelow<Renderer>(Inactive::Include))
        for (const char* name : {"_Color", "_TintColor"})
            if (renderer->GetSharedMaterial() && renderer->GetSharedMaterial()->HasProperty(name) &&
                renderer->GetSharedMaterial()->GetColor(name) != PathColor)
                renderer->GetMaterial()->SetColor(name, PathColor);

    for (const Ref<SceneObject>& object : ObjectsToEnableWhenUnlocked) SwitchWithTweens(object, !isLocked);
    for (const Ref<SceneObject>& object : ObjectsToEnableWhenCleared)
        SwitchWithTweens(object, ProgressionStatus() == MapProgression::Completed);
}

void MapCylinderNodeScript::RefreshQuestSelectedStatus()
{
    const bool isSelected = ClickedTile && ClickedTile.get() == this;
    if (ObjectToScaleWhenSelected) {
        constexpr float kGrowSeconds = 0.5f;
        if (isSelected) Tween::Scale(*ObjectToScaleWhenSelected, Vector3(1, 1, 1) * scaleTo, kGrowSeconds);
        else ObjectToScaleWhenSelected->GetTransform().SetLocalScale(Vector3(1, 1, 1) * scaleFrom);
    }
    if (isSelected && isFightCard && StarCount >= 1) return;
    for (const Ref<SceneObject>& object : ObjectsToEnableWhenSelected)
        SwitchWithTweens(object, isSelected && ProgressionStatus() != MapProgression::Locked);
}

Color MapCylinderNodeScript::GetVFXColor(int index) const
{
    return index >= 0 && index < VFXColor.Count() ? VFXColor[size_t(index)] : Color(0, 0, 0, 1);
}

Ref<SceneObject> MapCylinderNodeScript::ClearVfxObject() const { return m_map ? m_map->BossQuestClearVFX : nullptr; }

void MapCylinderNodeScript::ActivateClearVFX()
{
    if (const Ref<SceneObject> effect = ClearVfxObject()) Instantiate(effect, &GetObject());
}

// ---- Taps

// In the colours of the way on which the quest lies.
void MapCylinderNodeScript::PlayClickEffect()
{
    m_map->PlayQuestClickSound();
    DestroySoon(m_clickEffect);
    m_clickEffect = Instantiate(IsBoss() ? m_map->BossQuestClickVFX : m_map->QuestClickVFX, &GetObject());
    if (const Ref<Particles> sparks = m_clickEffect->GetComponent<Particles>()) sparks->SetStartColor(GetVFXColor(0), GetVFXColor(1));
}

// In a server's book only the chosen quest shows its foes.
void MapCylinderNodeScript::ShowOnlyThisPortrait()
{
    for (const Ref<MapCylinderNodeScript>& node : m_map->MapNodeScripts) {
        if (!node) continue;
        if (node->PortraitScript) {
            node->MapNodeData->IsShownPortrait = false;
            DestroySoon(&node->PortraitScript->GetObject());
            node->PortraitScript = nullptr;
        }
        if (node->StarScript) node->StarScript->PopulateBossFightUIR46();
    }
    PopulateMapPortrait();
    if (PortraitScript) PortraitScript->SetInitialStatus(PortraitShowStatus::Show);
    if (StarScript) StarScript->HideBossFightTag();
}

void MapCylinderNodeScript::OnClickQuestNode(bool isAutoSelecting, bool shouldRotateCylinder)
{
    const Ref<UIManager>& stack = UIManager::Instance();
    if (!m_map || m_map->QuestSelected() || !stack || !stack->IsIdle()) return;
    if (!MapNodeData || !MapNodeData->Quest || !MapNodeData->Quest->Chapter() || !m_map->CurrentChapter) return;
    const Ptr<QuestData> quest = MapNodeData->Quest;
    if (IsTicketed(*MapNodeData) && IsQuestNode() && !MapNodeData->IsShownPortrait) ShowOnlyThisPortrait();

    const Ref<PVEQuestInfoTileScript> info = FindOnStack<PVEQuestInfoTileScript>();
    if (info && info->IsAnyTweenActive() && info->GetLastSelectedQuest() && info->GetLastSelectedQuest()->ID == quest->ID) return;
    if (const Ref<FightCardManager> cards = FightCardManager::Instance()) {
        currentFightCard = cards->GetFightCardOfChapterID(quest->Chapter()->ID);
        isFightCard = bool(currentFightCard);
        PlayerInfoScript::Progress().GetQuestStarCount(PlayerInfoScript::Player().GameDifficulty, quest, StarCount);
    }

    const bool isSelected = info && info->mInfoWindowActive && ClickedTile && ClickedTile.get() == this;
    // The order of a fight card is fixed: only the map itself chooses there.
    const bool maySelect = !isFightCard || (isAutoSelecting && linearIndex == currentFightCard->GetNextUnlockedQuestIndex());
    if (maySelect && !isSelected) {
        const std::string top = TopScreenName();
        if (top != "frontEnd_cylinder" && top != "frontEnd_event_info" && top != "frontEnd_pve_sidebar") return;
        GameStateData& state = PlayerInfoScript::State();
        state.SetActiveQuest(quest, m_map->CurrentChapter);
        state.NextQuests = NextQuests;
        if (info) info->PopulatePVEPrep(MapNodeData);
        else stack->QueuePush("frontEnd_event_info", New<ScreenInfo>(ScreenInfo{{"MapNodeData", MapNodeData}}));
        ClickedTile = this;
        if (ProgressionStatus() != MapProgression::Locked) PlayClickEffect();
    } else if (maySelect && !isAutoSelecting && !isFightCard) {
        if (info) info->CloseEventInfo(false);
        ClickedTile = nullptr;
    }
    m_map->RefreshMapVisualForAll(false);
    if (shouldRotateCylinder) m_map->StartCylinderMoveAnimation(this, 0);
}

DESCRIBE(MapCylinderNodeEventTrigger) {}

void MapCylinderNodeEventTrigger::OnPointerClick(PointerEvent&)
{
    const bool isTaught = TutorialController::IsInFirstSteps() ||
                          (TutorialController::HasInstance() && TutorialController::Instance()->IsBlockActive("Reactivation_Challenge"));
    const Ref<IgnoreButtonInput> lock = isTaught ? GetComponent<IgnoreButtonInput>() : nullptr;
    if (lock && lock->Lock) return;
    if (const auto place = GetComponent<InvasionMapCylinderNodeScript_r28>()) return place->OnClickQuestNode(false, true);
    if (const Ref<MapCylinderNodeScript> node = GetComponent<MapCylinderNodeScript>()) node->OnClickQuestNode(false, true);
}
