#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"

class CanvasGroup;
class Image;
class Text;

// Who meets the boss: a card over the arena, from the end of the gathering until the battle begins.
class BattleIntroController_R53 : public Singleton<BattleIntroController_R53> {
    COMPONENT(BattleIntroController_R53, Singleton<BattleIntroController_R53>)
public:
    void Show();

    void OnFirstFrame() override;

private:
    Routine Run();
    void Populate();

    List<Ref<SceneObject>> PlayerBG; // a card for each; free ones are not shown
    List<Ref<Image>> PlayerPortrait;
    List<Ref<Text>> PlayerName, PlayerSubName;
    Ref<Image> BossPortrait, LoadingBar_FG;
    Ref<Text> BossName;
    Ref<CanvasGroup> root;
};
