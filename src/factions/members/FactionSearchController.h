#pragma once
#include "factions/members/FactionTileController_r23.h"
#include "ui/stack/UIScreen.h"

class InputField;
class RawImage;
enum class AllianceProcessResult : int;

// Open factions to choose from, and a search by name. For members it is "frontEnd_allianceSearch", for everybody else
// "frontEnd_allianceNoAlliance", which also leads to founding.
class FactionSearchController : public UIScreen {
    COMPONENT(FactionSearchController, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void PostPush() override;
    void OnClickSearch();
    void OnClickClearSearchResults();
    void OnClickCreate();
    void OnClickQuickJoin();

    void OnDestroyed() override;

private:
    void RequestOpenFactions();
    void ShowOpenFactions();
    void ShowFactions(const List<Ptr<AllianceData>>& factions, int count, int offset);
    void ShowSearched(const std::string& text); // empty: open factions
    void Fill(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject>);
    void OnClickFactionTile(Ptr<FactionTileData> row);
    void OnProcessPlayerAlliance(AllianceProcessResult result);
    void OnJoinRequestAccepted(const std::string& factionId, const std::string& name);

    int defaultFactionsShown = 20;
    List<Ptr<FactionTileData>> factionTileList;
    bool isClickQuickJoin = false; // only then is a joined faction this screen's doing
    Ref<InputField> searchField;
    Ref<SceneObject> searchInfoParent, currentSearchParent;
    Ref<Text> currentSearchText;
    Ref<RawImage> bannerImage;
    Ref<SceneObject> createButton;
    Ref<MultiViewScrollerController> factionScrollerController;
};
