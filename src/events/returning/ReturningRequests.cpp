#include "events/returning/ReturningRequests.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

static UnsentRequest AskForProgress(MessageCallback callback, const RequestOptions& options)
{
    const int leagueLevel = PlayerInfoScript::League().CurrentLeagueLevel();
    return Post("lk_reactivation/get_reactivation_progression/", {{"league_id", leagueLevel}}, std::move(callback), options);
}

UnsentRequest GetRcProgress(MessageCallback callback) { return AskForProgress(std::move(callback), {}); }

UnsentRequest OpenWelcomeLetter() { return AskForProgress(nullptr, {.isPurchase = true, .answer = ICMPMessageType::GET_RC_PROGRESS}); }

UnsentRequest ClaimRcReward(const std::string& challengeId, MessageCallback callback)
{
    return Post("lk_reactivation/claim_reactivation_challenge_rewards/", {{"challenge_id", challengeId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_RC_REWARD});
}

UnsentRequest DebugUnlockNextRcTask(const std::string& challengeId, MessageCallback callback)
{
    return Post("lk_reactivation/debug_unlock_challenge/", {{"challenge_id", challengeId}}, std::move(callback));
}

UnsentRequest DebugCompleteRcTask(const std::string& challengeId, MessageCallback callback)
{
    return Post("lk_reactivation/debug_complete_challenge/", {{"challenge_id", challengeId}}, std::move(callback));
}

}
