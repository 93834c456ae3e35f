#pragma once
#include "engine/core/Ptr.h"
#include "factions/headquarters/LockboxPanel.h"
#include "ui/stack/UIScreen.h"

class AllianceData;
class FactionLockBoxRuleSetData;
struct LockBoxMemberData;

// What earns points for the lockbox.
class FactionLockboxDetailRuleSetItemController : public Component {
    COMPONENT(FactionLockboxDetailRuleSetItemController, Component)
public:
    void Populate(const Ptr<FactionLockBoxRuleSetData>& rule);

private:
    Ref<Text> requirement, receive;
};

// A member of the faction and his share.
class FactionLockboxDetailMemberItemController : public Component {
    COMPONENT(FactionLockboxDetailMemberItemController, Component)
public:
    void Populate(const LockBoxMemberData& member, const Ptr<AllianceData>& faction, int position);
    void OnClick();

private:
    Ref<Text> memberName, role, power, rank, level, lastOnline;
    std::string m_id;
    Ptr<AllianceData> alliance;
};

// How far a faction has got with its lockbox: a page of the faction's details.
class FactionLockboxDetailController : public Component {
    COMPONENT(FactionLockboxDetailController, Component)
public:
    void Populate(const Ptr<AllianceData>& faction);
    void OnBagClicked();
    void OnCollectionProgressClicked();
    void OnShowRuleSetClicked();

    void OnEnabled() override;

private:
    LockboxPanel::Lockbox Current() const;
    void ShowState();
    void ShowRules(const Ptr<FactionLockBoxInfoData>& row);
    void ShowMember();
    void CheckUpdatePoint();

    Ref<LockboxPanel> panel;
    Ref<Text> totalPoint, lbMultiRuleSet;
    Ref<FactionLockboxDetailRuleSetItemController> onlyOneRuleSet;
    Ref<SceneObject> multiRuleSet, memberRow, member_parent, tooltipParent;

    Ptr<AllianceData> Alliance;
    bool isOtherFaction = false;
    Ptr<FactionLockBoxInfoData> currentLockboxInfoData;
};

// All that earns points, when that is more than one thing.
class FactionDetailsLockboxRuleSetController : public UIScreen {
    COMPONENT(FactionDetailsLockboxRuleSetController, UIScreen)
public:
    static constexpr const char *templateName = "frontEnd_faction_details_lockbox_ruleset", *kLockbox = "LockboxInfoData";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<SceneObject> pfbLockboxRuleSetItem, lockboxRuleSetParent;
};
