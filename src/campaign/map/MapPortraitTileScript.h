#pragma once
#include "campaign/map/MapNodeTile.h"
#include "engine/input/PointerEvent.h"
#include "superstars/Forward.h"

class AudioClip;
class Text;
class UITweenController;
enum class PortraitShowStatus : int;

// Who waits at a quest of the map, with their talent, or the picture of a boss fight. It comes and goes with its quest.
class MapPortraitTileScript : public MapNodeTile, public PointerDownHandler, public PointerClickHandler {
    COMPONENT(MapPortraitTileScript, MapNodeTile)
public:
    void Populate(const Ref<MapCylinderNodeScript>& node, bool ignoreSwitchLoadout, bool forceShowOpponentPortrait);
    void SetInitialStatus(PortraitShowStatus status);
    void UpdateVisibility(PortraitShowStatus status);
    void Show();
    void ShowFromSelected();
    void ShowSelected();
    void Hide();
    void ForceHide();
    void StopTween();
    void OnPointerDown(PointerEvent&) override {}
    void OnPointerClick(PointerEvent& event) override; // does what its quest does
    bool IsCleared() const { return mCleared; }

    // Parts of the template
    Ref<UITweenController> ShowTween, HideTween, SelectedTween, SelectedToShowTween;
    Ref<SceneObject> PortraitSpawnPoint, WrestlerTilePrefab, TalentGroup, CrossOffX, BossFightSection;
    Ref<Text> TalentLabel;
    Ref<Image> BossFightImage;
    Ptr<AudioClip> PopupSound;

    std::string questID, imageHyperString = "UI/R46/MapNodeIcon/bossfight_tag";
    int StarCount = -1; // -1: never won
    bool isFightCard = false, isQuestBoss = false, isNewPVER46 = false;

private:
    List<Ptr<WrestlerItem>> Opponents(bool ignoreSwitchLoadout) const;
    void ShowOpponents();
    bool IsWonFightCard() const { return isFightCard && StarCount >= 1; }
    void Play(const Ref<UITweenController>& tween);

    bool mCleared = false, mSelectedTween = false, mActive = false;
    PortraitShowStatus mStatus;
    bool m_ignoresSwitch = false, m_isFilled = false;
};
