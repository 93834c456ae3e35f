#pragma once
#include "ui/lists/MultiViewScrollerController.h"

#include <optional>

class AudioSource;
class Font;
class Image;
class InvasionTeamMember_r28;
class RectTransform;
class Sprite;
class Text;
class UITweenController;

// A member in the list of an invasion's team.
class MembersCell : public MultiViewScrollerData {
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_member_cell_r28";
    std::string GetPrefabName() const override { return PREFAB_NAME; }

    Ptr<InvasionTeamMember_r28> Member;
    bool useDarkTheme = false; // of a team in which several factions meet: theirs are named
    int Rank = 0;              // its place in the list, from 1
};

// Its cell. Leaders get a small menu for those whom they can manage; all others are shown as players.
class InvasionMembersCellController_r28 : public ScrollerTileCellView {
    COMPONENT(InvasionMembersCellController_r28, ScrollerTileCellView)
public:
    // `own`: the player's own record in that team. Without one there is no menu.
    void Populate(const Ptr<MembersCell>& row, const Ptr<InvasionTeamMember_r28>& own);
    void HandleUsername(const std::string& name);

    void OnTappedCell();
    void OnTappedView();
    void OnTappedManage();

    void OpenActionPopup();
    void CloseActionPopup();
    void ExpandCloseButtonSize(const RectTransform& area);                                   // a tap anywhere in it closes the menu
    void SetActionPopupSpawnPoint(const Ref<SceneObject>& parent) { m_spawnPoint = parent; } // where an open menu lies, above all cells

    void RunPromotedVFX();
    void RunJoinTeamVFX(Callback<> done);
    void RunKickPlayerVFX(Callback<> done);

    void OnDisabled() override;

    Callback<> cellTapped;
    Callback<Ptr<InvasionTeamMember_r28>, int> manage; // with its place in the list
    Callback<Ptr<InvasionTeamMember_r28>> view;

private:
    Routine PlayJoined(Callback<> done);

    Ref<Text> numberText, nameText, levelText, pvpTrophyText, talentScoreText, factionNameText;
    Ref<Image> leaderImage, youImage, rowBackground, ownBackground;
    Ref<SceneObject> pvpTrophyObject;
    List<Ptr<Sprite>> backgroundSprites; // normal, dark
    Ref<SceneObject> promoteEffect, joinEffect;
    float joinEffectDuration = 1; // s
    Ref<UITweenController> joinTween, kickTween;
    Ref<AudioSource> promoteSound;
    Ptr<Font> fontJapaneseKorean, m_usualFont; // without the first, the usual one has letters for all names
    Ref<SceneObject> actionPopup;
    Ref<RectTransform> closeButton;

    Ptr<InvasionTeamMember_r28> m_member, m_own;
    int m_rank = 0;
    Ref<SceneObject> m_spawnPoint;
    std::optional<Vector3> m_popupPlace; // as the template has it
};
