#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/ui/RecyclingList.h"
#include "events/league/LeagueResetTimer.h"

class GachaEventData;
class Image;
class LaurelTabScrollerCellView;
class LaurelTabScrollerData;
class PlayerLaurelRewardEventManager;
class Slider;
class Text;
class UITweenController;

// How far the player is with what a pull of the league's loot costs.
struct LaurelLootBar {
    RECORD(LaurelLootBar)
    void Show(const Ptr<GachaEventData>& event, int64_t owned, bool glides);

    Ref<SceneObject> root, glow, progressGlow; // both glow while a pull can be paid
    Ref<Image> icon;
    Ref<UITweenController> itemJump; // as long
    Ref<Slider> slider;
    Ref<Text> amount;
    std::string currency; // that a pull costs
    int64_t lastAmount = 0;
    bool isFull = false; // a pull can be paid
};

// The month's track: the manager's points, what each milestone gives to everybody and to subscribers, and the loot that its tokens
// pay for. While a claim is celebrated nothing is built anew.
class LaurelTabContentController_r42 : public Component, public RecyclingListSource {
    COMPONENT(LaurelTabContentController_r42, Component)
public:
    void Populate(bool keepsPosition); // otherwise the first reward that can be claimed comes into view
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    int GetNumberOfCells(RecyclingList&) override { return rows.Count(); }
    float GetCellViewSize(RecyclingList&, int dataIndex) override;
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

    void OnSubscribeClicked();
    void OnLaurelLootClicked();
    void OnCurrencyClicked();
    void ExplainPoints(int amount) const;
    // `done` hears whether the server has accepted it. One claim at a time; false when another one is under way.
    bool Claim(int milestone, bool isPremium, Callback<bool> done);
    void Collect(const std::string& item, const Ref<Image>& icon) const; // it flies to where it counts

    Ref<RecyclingList> scroller;
    List<Ptr<LaurelTabScrollerData>> rows; // milestones; headers may stand between them

private:
    void OnLeagueDataUpdated();
    void OnMembershipChecked(bool);
    void OnLeagueDataIsNotUpdated() { m_timer.Restart(); }
    void OnLaurelLootButtonBadgeChanged(bool shows);
    Routine PopulateWhenFree();
    void ShowLoot(bool glides);
    void ShowRows(bool keepsPosition);
    void OnClaimed(bool ok, const Callback<bool>& done);
    Routine EndClaim(float seconds);

    Ptr<PlayerLaurelRewardEventManager> playerLaurelManger;
    LeagueResetTimer m_timer;
    bool isBlockPopulateData = false, isClaiming = false;
    RoutineHandle m_populating, m_endingClaim;

    // ---- Template
    Ref<LaurelTabScrollerCellView> rewardTile, rewardClaimableTile, rewardHeader;
    float rowHeight = 140;
    Ref<Text> points, timer, ticketSide, ticketOffer; // the last two name the ticket that opens its other side
    Ref<Image> pointsIcon;
    Ref<SceneObject> nonSubscriberHeader, subscriberHeader;
    LaurelLootBar normalLoot, premiumLoot;
    Ref<SceneObject> lootBadge, lootReady; // a mark, and the look of a button that can be used
};
