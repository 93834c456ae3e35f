#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/List.h"

class LobbySuperstar;
class OneTimeReawardItem_R46;
class Text;
class UITweenController;

// What somebody earns beside mates against the boss, and who they were.
class PostMatchFactionMateBonusItem_R53 : public Component {
    COMPONENT(PostMatchFactionMateBonusItem_R53, Component)
public:
    void SetData(const PostMatchController_r16& controller);

private:
    void ShowMates();

    Ref<Text> titleVal, subtitleText;
    Ref<OneTimeReawardItem_R46> reward;
    List<Ref<LobbySuperstar>> teammates;
};

class PostMatchFactionMateBonus_R53 : public PostMatchReveal {
    COMPONENT(PostMatchFactionMateBonus_R53, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;

private:
    bool HasBonus() const;

    Ref<UITweenController> tweenShow, tweenHide;
    float pauseAfterIntro = 1, pauseBeforeOutro = 1;
    Ref<PostMatchFactionMateBonusItem_R53> panel;
    Ref<PostMatchController_r16> m_controller;
};
