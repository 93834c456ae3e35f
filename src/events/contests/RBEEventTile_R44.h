#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "ui/text/Countdown.h"

class AudioClip;
class ClaimableMilestones_R44;
class Image;
class MilestoneProgress_R44;
class RBEEventData;
class RBEUser;
class RewardTileScript;
class Sprite;
class Text;

// Why a contest is closed to who is no VIP.
class RBETileVipInfo_R44 : public Component {
    COMPONENT(RBETileVipInfo_R44, Component)
public:
    void Populate(const RBEEventData& event);

    Ref<Text> vipReqText, vipReqDesc;
};

// How an ended contest has gone.
class RBETileEnded_R44 : public Component {
    COMPONENT(RBETileEnded_R44, Component)
public:
    void Populate(const Ptr<RBEUser>& progress); // may be none

    Ref<Text> rbeRank;
};

// A contest as a tile: its poster, until when it runs, and how the player stands in it, or what keeps him out. The screens of a contest
// wear it as their head.
//
//     tile->Populate(contest, Bind(this, &ContestList::Open), {.showBadge = true});
class RBEEventTile_R44 : public Component {
    COMPONENT(RBEEventTile_R44, Component)
public:
    using OpenInfo = Callback<const Ptr<RBEEventData>&>;
    struct Look {
        bool isFeeder = false;
        bool showBadge = false;
        bool showGrandPrize = false;   // of the last milestone, if it has one
        bool onlyShowBaseInfo = false; // without the player's standing
    };

    void Populate(const Ptr<RBEEventData>& rbeData, OpenInfo openInfo, const Look& look);
    void Populate(const Ptr<RBEEventData>& rbeData, OpenInfo openInfo = nullptr) { Populate(rbeData, std::move(openInfo), Look()); }
    void RefreshRBE(); // after a claim
    const Ptr<RBEEventData>& EventData() const { return eventData; }

    void OnEventClick(); // opens it once the newest progress is there
    void ClaimReward();
    void OnClickGotoStore();
    void OnClickSubsButton();
    void OnClickViewResult();
    void OnClickViewPrizeWall() { OnClickGotoStore(); }
    void OnClickJoinFaction();

    void OnFrame() override;

    // Parts of the template
    Ref<Image> rbeBanner, gradientBG, rbeIcon, vipLevelImg, grandPrizeIcon;
    Ref<Text> rbeName, rbeType, timerText, rankText;
    Ref<SceneObject> maintenanceSection, joinFactionGroup, badgeIcon, rankGroup, grandPrize;
    Ref<ClaimableMilestones_R44> claimGroup;
    Ref<MilestoneProgress_R44> milestoneProgress;
    Ref<RBETileVipInfo_R44> vipGroup;
    Ref<RBETileEnded_R44> endedGroup;
    Ptr<Sprite> eventIconVIPSprite;
    Color eventTypeColorNormal, eventTypeColorVIP;
    Ptr<AudioClip> claimSound;

private:
    void ShowBase();
    void ShowStatus();
    void ShowRunning();
    void ShowTime();
    void ShowBadge();
    void OnProgress(bool success, const Ptr<RBEEventData>& event);

    Ptr<RBEEventData> eventData;
    Ptr<RBEUser> user; // none without progress
    OpenInfo m_openInfo;
    Look m_look;
    Countdown m_countdown;
    bool m_hasTurned = false;                 // it has begun or ended since: the server tells what has become of it
    Ptr<Sprite> m_poster, m_gradient, m_icon; // of the template, for contests without their own
};
