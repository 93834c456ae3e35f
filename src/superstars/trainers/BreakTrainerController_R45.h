#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BreakTrainerTile_R45;
class Text;

// Ends contracts of a superstar who trains as many as it can. Pushed as "frontEnd_break_trainer_r45".
class BreakTrainerController_R45 : public UIScreen {
    COMPONENT(BreakTrainerController_R45, UIScreen)
public:
    // The player picks the one trainee who leaves to make room for `trainee`, or the only one who stays. Of the two callbacks one
    // runs, whatever way the popup closes.
    static void ShowBreakTrainerPopup(const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool selectToRemove,
        Callback<> broken = nullptr, Callback<> cancelled = nullptr);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnTapBreakTrainer();
    void OnTapCancelBreak() { Back(); }

    // Parts of the template
    Ref<BreakTrainerTile_R45> trainerTile;
    Ref<SceneObject> listTraineeContent, traineeTile;
    Ref<Text> headerText, contentText, selectedText;
    Ref<SceneObject> breakButton, breakButtonOverlay; // the second one stands in its place while nobody is picked
    List<Ref<Text>> breakCostTexts, breakTextButtons; // of both

private:
    void UpdateUI();
    void Select(const Ref<BreakTrainerTile_R45>& tile);
    void Send();
    std::string NameOfTrainee() const;

    Ptr<WrestlerItem> trainer, trainee;
    Ref<BreakTrainerTile_R45> selectedTrainee;
    List<Ref<BreakTrainerTile_R45>> lstTraineeTitle;
    Callback<> onBreakCallback, onCancelCallback;
    bool isSelectToRemove = true;
    bool m_isBroken = false;
    int64_t costBreak = 0;
};
