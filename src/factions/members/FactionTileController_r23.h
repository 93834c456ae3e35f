#pragma once
#include "engine/core/Event.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/UIToolTipController.h"

class AllianceData;
class CanvasGroup;
class FactionMissionResponseData;
class Image;
class Sprite;
class Text;
class UIButtonScale;

// A faction in the search's list; or, without one, the row that leads to founding one's own.
class FactionTileData : public MultiViewScrollerData {
public:
    FactionTileData() = default;
    explicit FactionTileData(const Ptr<AllianceData>& faction, bool isButton = false) : allianceData(faction), isButton(isButton) {}
    std::string GetPrefabName() const override { return isButton ? "frontEnd_create_parent_r47" : "frontEnd_faction_tile"; }
    void OnClick() { onClick(Self(this)); }
    bool IsOutOfReach() const; // it takes players of higher leagues

    Ptr<AllianceData> allianceData;
    bool isButton = false;
    Event<Ptr<FactionTileData>> onClick;
};

// A faction at a glance: a row of the search, and the head of a faction's own screens.
class FactionTileController_r23 : public ScrollerTileCellView {
    COMPONENT(FactionTileController_r23, ScrollerTileCellView)
public:
    static std::string FeudRankText(int rank); // "12", "301+"

    void Populate(const Ptr<FactionTileData>& row, bool showStatus);
    void UpdateFactionPower(int newPower);
    void UpdateMemberCount();
    void UpdateFactionRank();
    void UpdateFactionLevel();
    void ChangeIconLeague(const Ptr<FactionTileData>& row);
    void DisableScaleOnClick();

    void OnClickTile();
    void OnTapTotalTalent();
    void OnClickWebGL(); // the faction's page on the web
    void OnClickTierUpMissionAvailable();
    static bool CheckTierUpMissionAvailable() { return bool(GetCurrentTierUpMission()); }
    static Ptr<FactionMissionResponseData> GetCurrentTierUpMission(); // that leads the faction to its next tier; may be none

private:
    void ShowStatus();

    Ptr<FactionTileData> factionData;
    int powerVal = 0;
    Ref<Text> factionName, level, power, memberCount, lastFeudRankValue, status, factionLeagueReq;
    Ref<Image> logo, bgFactionType, leagueIcon;
    List<Ptr<Sprite>> factionTypeSprite, leagueIconSprite; // on request, closed; up to league 7, and above
    Ref<SceneObject> statusObject, objWebGLButton, tierUpButton, tooltipTarget;
    Ref<UIButtonScale> tweenScaleTile;
    Ref<CanvasGroup> look; // pale as long as the player's league is too low
    UIToolTipController::Config tooltipConfig;
};

// The row of the search that leads to founding.
class CreateButtonController_r47 : public ScrollerTileCellView {
    COMPONENT(CreateButtonController_r47, ScrollerTileCellView)
public:
    void OnClickCreate();
};
