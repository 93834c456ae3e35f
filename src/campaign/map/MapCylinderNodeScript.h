#pragma once
#include "campaign/map/MapPath.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

#include <array>

class FightCard;
class MapCylinderController;
class MapNodeClass;
class MapPortraitTileScript;
class MapStarTileScript;
class MapThemeData;
class QuestData;
class Texture;
struct QuestProgress_R46;
enum class MapProgression : int;
enum class PortraitShowStatus : int;

// A quest on the campaign's map, or a corner between two of them: its look, the ways that lead on from it, its two tiles, and taps.
// The map screen fills it once and refreshes all nodes after each change.
class MapCylinderNodeScript : public Component {
    COMPONENT(MapCylinderNodeScript, Component)
public:
    static constexpr size_t kPaths = 2;

    // ---- MapCylinderNodeScript: look and taps
    void Populate(const Ptr<MapNodeClass>& data, const Ptr<Texture>& bossTexture, const Ptr<Texture>& normalTexture);
    void RefreshOverlay();
    void RefreshQuestSelectedStatus();
    void OnClickQuestNode(bool isAutoSelecting, bool shouldRotateCylinder);
    void FixShader() {}
    void RemoveDependencies(); // its lines and tiles

    void PopulateMapPortrait();
    void PopulateMapStar();
    void SetInitialStatus();
    void UpdateVisibility();
    void LockPortraitTileVisibilityUpdate(bool locked) { mVisibilityAutoUpdateLock = locked; }
    void RefreshPortraitTile(bool ignoreSwitchLoadout);
    void HidePortraitTile();
    Vector2 GetProjectedUIPos() const; // in pixels of the screen
    Color GetVFXColor(int index) const;
    void ActivateClearVFX();
    Ref<SceneObject> ClearVfxObject() const;

    // ---- MapNodePaths: the ways to the next quests
    void RefreshLineStatus();
    void SetLineColors(const Color& color);
    Ref<MapCylinderNodeScript> GetNextQuest(int path) const;
    Ref<MapCylinderNodeScript> GetPrevQuest() const;
    Ref<MapCylinderNodeScript> GetNextPrimalyQuest() const; // the next one that is open, on the main path if there is a choice
    Routine UnlockWalkLine();

    bool IsQuestNode() const;
    bool IsBoss() const;
    MapProgression ProgressionStatus() const;

    void OnCreated() override;
    void OnFrame() override;

    static inline Ref<MapCylinderNodeScript> ClickedTile; // the chosen quest

    Ptr<MapNodeClass> MapNodeData;
    List<Ptr<QuestData>> NextQuests;
    Ref<MapPortraitTileScript> PortraitScript;
    Ref<MapStarTileScript> StarScript;
    Ptr<QuestProgress_R46> questProgressR46; // in a server book
    Color PathColor;
    List<Color> VFXColor;
    int linearIndex = 0, StarCount = 0;
    bool isFightCard = false;
    Ptr<FightCard> currentFightCard;
    bool DebugUnlock = false, currentLockState = true;

    // Parts and settings of the template
    float scaleFrom = 100, scaleTo = 200;
    Ref<SceneObject> ObjectToScaleWhenSelected;
    List<Ref<SceneObject>> ObjectsToEnableWhenUnlocked, ObjectsToEnableWhenSelected, ObjectsToEnableWhenCleared;

private:
    void SwitchTextureR46(const Ptr<Texture>& texture);
    void ShowOnlyThisPortrait();
    const std::string& NextNodeOf(int path) const;
    void DrawLine();
    List<Ref<SceneObject>> GetAllGridNodesUntilNextQuest(int path) const;
    Routine TriggerWalkLine(int path, Ref<LineRenderer> line, Ref<MapCylinderNodeScript> end);
    void ShowOpened();
    void PlayClickEffect();
    static Color ColorOfWayTo(const MapCylinderNodeScript& next, const Ptr<MapThemeData>& theme, const Color& otherwise);
    Ptr<MapThemeData> Theme() const;

    Ref<MapCylinderController> m_map;
    Ref<SceneObject> m_clickEffect;
    std::array<MapPath, kPaths> m_paths;
    bool mVisibilityAutoUpdateLock = false;
};

// Hands a tap on a node's body on to the node.
class MapCylinderNodeEventTrigger : public Component, public PointerDownHandler, public PointerUpHandler, public PointerClickHandler {
    COMPONENT(MapCylinderNodeEventTrigger, Component)
public:
    void OnPointerDown(PointerEvent&) override {}
    void OnPointerUp(PointerEvent&) override {}
    void OnPointerClick(PointerEvent& event) override;
};
