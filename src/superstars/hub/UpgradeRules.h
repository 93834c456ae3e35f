#pragma once
#include "engine/core/Callback.h"
#include "net/TFServerOp.h"
#include "superstars/Forward.h"

enum class EvoSequenceMode : int;
enum class PanelFromEnum : int;

// What holds for every step that makes a superstar better: it is paid once, behind the banner of its kind.
class UpgradeRules {
public:
    // Whoever is entered in a fight card or a feud stays as he is; with `byInvasion` also those who fight there. A toast says so.
    static bool ShowIfLocked(const WrestlerItem& superstar, bool byInvasion = false);

    // How far the player's coins reach, a coin for each point of experience.
    static int AffordableLevel(const WrestlerItem& superstar);
    static int64_t CostOfLevel(const WrestlerItem& superstar, int level);
    static void ShowAlreadyMax(const WrestlerItem& superstar);
    // Asks before all levels that the coins pay for are taken at once. A message when they pay for none.
    static void AskToMaxOut(const WrestlerItem& superstar, Callback<int> confirmed);
    // A new player's first level is not the server's business. False once the first steps are done: then the server decides.
    static bool LevelUpInTutorial(WrestlerItem& superstar, int64_t cost);

    // What asks the player before an awakening or an evolution, and what names the moves that still hold it up.
    struct Question {
        std::string title, body;
    };
    static Question AskToEvolve(const WrestlerItem& superstar, int64_t cost);
    static std::string MovesBelowTheirCap(const WrestlerItem& superstar);
    static void ShowWhatIsNotAtMax(const WrestlerItem& superstar); // of level and moves

    // The same for fusing with a poster, which a message refuses, not a toast. The question checks the purse itself.
    static bool ShowIfFusingIsDenied(const WrestlerItem& superstar);
    static int64_t FuseCost(const PosterData& poster);
    static void AskToFuse(const WrestlerItem& superstar, const PosterData& poster, Callback<> confirmed);

    // The hub points at moves and trainers for which there is room only now.
    static void MarkNewPlaces(const WrestlerItem& before, const WrestlerItem& after);
    // Whoever was opened from a line-up stands there again after fusing.
    static void FillManagedSlot(PanelFromEnum from, int slot, const Ptr<WrestlerItem>& fused);

    // The player waits until the answer has come; the request's callback hears also of one that is lost.
    // A poster that turns into shards on the way is shown by the celebration.
    static void Send(EvoSequenceMode mode, const Ptr<TFServerOp>& request, const Ptr<PosterData>& convertedPoster = nullptr);
    static void HideBanner(Callback<> done); // at once when there is none
    static void Celebrate(const Ptr<WrestlerItem>& before, const Ptr<WrestlerItem>& after, EvoSequenceMode mode);
};
