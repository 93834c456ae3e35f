// What the player owns is the server's, whatever gets lost on the way.
#include "net/LostAnswers.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "engine/core/Reset.h"
#include "net/ICMultiplayer.h"

static RoutineHandle s_asking;
static const OnReload s_reset([] { s_asking = nullptr; });

// Until they have come. What is bought meanwhile tells its own balance, which is newer.
static Routine AskForBalances()
{
    constexpr float kPause = 10;
    struct Answer {
        bool hasCome = false, isGood = false;
    };
    for (;; co_await RealSeconds(kPause)) {
        while (ICMultiplayer::IsBlocked()) co_await NextFrame();
        const Ptr<Answer> answer = New<Answer>();
        const auto hear = [answer](bool success, const Value&) { *answer = {.hasCome = true, .isGood = success}; };
        Multiplayer::GetAllCurrency(hear)->AlsoIfLost()->Execute();
        co_await Until([answer] { return answer->hasCome; });
        if (answer->isGood) co_return;
    }
}

static void OnAnswerLost()
{
    // In the first steps the game pays by itself, and the server only counts at their end.
    const bool isKept = PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isDoneNewbieTutorial;
    if (isKept && ICMultiplayer::HasInstance() && !s_asking) s_asking = ICMultiplayer::Instance()->StartRoutine(AskForBalances());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer&) { ICMultiplayerEvent::onAnswerLost += &OnAnswerLost; });
