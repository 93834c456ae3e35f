#pragma once
#include "campaign/map/MapNodeTile.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class FightCard;
class MapTileSpecialRuleController_R46;
class Text;
class UITweenController;
enum class PortraitShowStatus : int;
struct QuestProgress_R46;

// The number of a quest on the map, the stars that it has brought, and marks for its rules.
class MapStarTileScript : public MapNodeTile {
    COMPONENT(MapStarTileScript, MapNodeTile)
public:
    void Populate(const Ref<MapCylinderNodeScript>& node, const Ptr<QuestProgress_R46>& progress);
    void UpdateFightClubVisibility();
    void PopulateBossFightUIR46();
    void HideBossFightTag();
    void SetInitialStatus(PortraitShowStatus status);
    void UpdateVisibility(PortraitShowStatus status);
    void Show();
    void Hide();
    void ForceHide();
    void RefreshTorvoQuestBadgesUI();

    void OnEnabled() override;

    // Parts of the template
    Ref<UITweenController> ShowTween, HideTween;
    List<Ref<Image>> StarImages;
    Ref<SceneObject> bossFightSection;
    Ref<Text> QuestName;
    Ref<Image> BossFightImage;
    List<TorvoBadgeData> mTorvoQuestBadges;
    Ref<MapTileSpecialRuleController_R46> mapTileSpecialRuleControllerR46;

    std::string imageHyperString = "UI/R46/MapNodeIcon/bossfight_tag";
    Ptr<FightCard> currentFightCard;
    bool isFightCard = false, isTicketedEventR46 = false, isShowBossFightTag = false;
    int StarCount = -1;
    bool Active = true;

private:
    void ShowRules(bool shown);
    void ShowStars(bool shown);
};
