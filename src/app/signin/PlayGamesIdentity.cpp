#include "app/signin/PlayGamesIdentity.h"

#include "app/signin/ZQXGameCenterManager.h"
#include "app/startup/StartUpKeys.h"
#include "engine/system/Preferences.h"

using namespace StartUpKeys;

static std::string SignedIn() { return ZQXGameCenterManager::GameCenterID(); }
static std::string Declined() { return Preferences::GetText(kDeclinedGameCenterId); }

std::string PlayGamesIdentity::Stored()
{
    constexpr const char* kOlderMark = "GC"; // stood there for a player who had declined
    const std::string stored = Preferences::GetText(kGameCenterId);
    return stored == kOlderMark ? "" : stored;
}

void PlayGamesIdentity::Store()
{
    Preferences::SetText(kGameCenterId, SignedIn());
    Preferences::Delete(kDeclinedGameCenterId);
}

void PlayGamesIdentity::Decline()
{
    Preferences::Delete(kGameCenterId);
    Preferences::SetText(kDeclinedGameCenterId, SignedIn());
}

bool PlayGamesIdentity::IsDeclined() { return !SignedIn().empty() && SignedIn() == Declined(); }
bool PlayGamesIdentity::IsNew() { return !SignedIn().empty() && Stored().empty() && Declined().empty(); }
bool PlayGamesIdentity::HasChangedHands() { return !SignedIn().empty() && !IsNew() && SignedIn() != Stored() && SignedIn() != Declined(); }
