#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"
#include "superstars/trainers/GemStats.h"

#include <functional>

class RosterSuperstarTrainersController;
class ScrollRectEnsureVisible;

// What an entourage does for the gems and moves of its superstar. Figures that rise or fall with those who are only picked so far
// take a colour, and moves tell how they change.
class EntouragePreview : public Component {
    COMPONENT(EntouragePreview, Component)
public:
    using Team = List<Ptr<WrestlerItem>>;

    // With its tab, changes are also shown moving, each once.
    void Show(const Ptr<WrestlerItem>& trainee, const Team& set, const Team& selected,
        const Ref<RosterSuperstarTrainersController>& tab = nullptr);
    void OnEnabled() override;
    void Show(const Ptr<WrestlerItem>& superstar, const BuffList& buffs); // what these do for it, whoever brings them
    static BuffList BuffsOf(const Team& team);                            // those for the player's side

    void OnTapMoves() { Open(DisplayTabMove, DisplayTabStat); }
    void OnTapStat() { Open(DisplayTabStat, DisplayTabMove); }

    // Parts of the template
    GemStats offenseGems, defenseGems;
    Color baseGemStatColor, positiveGemStatColor, negativeGemStatColor;
    Ref<SceneObject> trainerMoveTileGroup, trainerMoveTile, DisplayTabMove, DisplayTabStat, GemStatAnimationTemplate;
    Ref<ScrollRectEnsureVisible> MoveScrollRect; // in which the moves stand, where they have one

private:
    Routine ShowWhatIsDue();
    struct Figures {
        GemStats::Figures offense{}, defense{};
    };
    static Figures FiguresOf(const WrestlerItem& trainee, const BuffList& buffs);
    void ShowMoves(
        const Ptr<WrestlerItem>& trainee, const BuffList& now, const BuffList& next, const Ref<RosterSuperstarTrainersController>& tab);
    Routine ScrollToChange(Ref<SceneObject> changed, bool isOtherTeam);
    void ShowGems(const WrestlerItem& trainee, const BuffList& now, const BuffList& next, bool showsChange);
    void Announce(const Ref<SceneObject>& label, WrestlerStat stat, const std::string& text, bool rises);
    static void Open(const Ref<SceneObject>& page, const Ref<SceneObject>& other);

    List<Ref<SceneObject>> GemStatAnimations;
    RoutineHandle m_scroll;
    std::function<void()> m_due; // what has changed while another page lay above
};
