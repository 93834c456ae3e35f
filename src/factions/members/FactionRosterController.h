#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "ui/lists/MultiViewScrollerController.h"

class AllianceData;
class AllianceUserData;
class DropDownMenu;
class FactionRosterController;
class Text;
enum class AllianceProcessResult : int;

// A member in the roster, or somebody who wants to become one.
class FactionMemberTileData : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_tile_faction_member"; }
    void OnClick() { onClick(Self(this)); }

    Ptr<AllianceUserData> UserData;
    Ref<FactionRosterController> rosterController;
    bool myEntry = false;           // the player himself
    bool Invited = false;           // he has knocked, and waits
    bool isEnableNudge = false;     // the player may nudge others
    std::optional<bool> isSelected; // only while members are chosen
    Ptr<AllianceData> alliance;
    Callback<Ptr<FactionMemberTileData>> onClick;
};

// The members of a faction, which a screen embeds: the strongest first, numbered. A tap opens a member's card; with
// `OnSelectedMember` it chooses him instead.
class FactionRosterController : public Component {
    COMPONENT(FactionRosterController, Component)
public:
    ENUM_IN_CLASS(Order, Power = 0, Name, Role, LastOnline)

    static std::string GetTimeAgo(const DateTime& time); // "3 hours ago"
    static Duration GetDeltaTime(const DateTime& time);  // since then

    void refreshRosterList(const Ptr<AllianceData>& faction);
    void SetNudgeID(const std::string& id); // chosen, or not any more; "CLEAR_DATA": nobody
    void UpdateMemberTileInfo(const List<std::string>& memberIds);
    void UpdateAllMemberTileInfo();
    void UpdateTileAfterSendNudge() { UpdateAllMemberTileInfo(); }
    void OnClickOrder();
    void OnClickTurn();

    void OnCreated() override;
    void OnDestroyed() override;

    Callback<const std::string&> OnSelectedMember; // his id; "AVAILABLE" or "UNAVAILABLE" after each new list
    List<std::string> nudgeSelectedIDs;

private:
    using Members = List<Ptr<AllianceUserData>>;
    Members Count();
    void Sort(Members& members) const;
    void AddMember(const Ptr<AllianceUserData>& member, bool invited, bool mayNudge);
    void Fill(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject>);
    void OnClickMemberTile(Ptr<FactionMemberTileData> row);
    void SetOrder(int order);
    void ShowOwnAnew();

    void OnMemberChanged(const Ptr<AllianceUserData>& member, const std::string&);
    void OnMemberAdded(const Ptr<AllianceUserData>&) { ShowOwnAnew(); }
    void OnMemberRemoved(const std::string&, const std::string& memberId, bool);
    void OnKnocked(const std::string&) { ShowOwnAnew(); }
    void OnAccepted(const std::string&, const std::string&) { ShowOwnAnew(); }
    void OnFactionCame(AllianceProcessResult result);

    Ptr<AllianceData> alliance;
    List<Ptr<FactionMemberTileData>> mRosterList;
    Order m_order = Order::Power;
    bool m_isTurned = false; // the last first
    Ref<MultiViewScrollerController> MScrollers;
    Ref<Text> orderText;
    Ref<DropDownMenu> orderMenu;
    Ref<Transform> turnArrow;
};
