#include "net/LarkspurErrorCode.h"

#include "net/ICMultiplayer.h"

namespace {
struct ErrorText {
    int code;
    const char* text;
};
}

static const ErrorText kTexts[] = {
    {-1, "Player not found!"},
    {-2, "Player Building not found!"},
    {-3, "Player Building already under upgrade/demolision!"},
    {-4, "Already upgrading/creating maximum allowed at a time!"},
    {-5, "Building blueprint not found!"},
    {-6, "Not enough Supply!"},
    {-7, "Not enough Product!"},
    {-8, "Not enough Dirty Cash!"},
    {-9, "Not enough Clean Cash!"},
    {-10, "Not enough Credit Cards!"},
    {-11, "Not enough resources!"},
    {-12, "Required Building not of correct level!"},
    {-13, "Player Building currently converting or ready to collect!"},
    {-14, "Player Building is not conversion type!"},
    {-15, "Player Building currently converting or already collected!"},
    {-16, "Alliance already exists!"},
    {-17, "Failed to create Alliance!"},
    {-18, "Alliance not found!"},
    {-19, "You are already the leader!"},
    {-20, "You do not have permissions! Check the Ranks section for permissions by rank!"},
    {-21, "You are not the current owner!"},
    {-22, "You must be at least one rank higher than the target player to promote!"},
    {-23, "You cannot promote to a rank higher than or equal to yours!"},
    {-24, "Alliance not open for enrollment, please apply to join!"},
    {-25, "Alliance is full!"},
    {-26, "Alliance open for enrollment, please join directly!"},
    {-27, "Cannot kick yourself!"},
    {-28, "Alliance item not found in blueprints!"},
    {-29, "Alliance does not have enough funds!"},
    {-30, "You do not have enough Alliance Points!"},
    {-31, "Your help data could not be loaded!"},
    {-32, "A help job record already exists!"},
    {-33, "Help job record not found!"},
    {-34, "Invalid input!"},
    {-35, "Already Purchased!"},
    {-36, "Name already taken!"},
    {-37, "Already part of another alliance!"},
    {-38, "Cannot kick the Leader!"},
    {-39, "Leader cannot leave! You may disband the alliance or transfer leadership!"},
    {-40, "Mail not found!"},
    {-41, "Speed Up cannot be applied!"},
    {-42, "Not enough Speed Up items to use!"},
    {-43, "Alliance Name already in use!"},
    {-44, "Player name invalid"},
    {-45, "Syndicate Logo Not Found"},
    {-46, "Syndicate Logo Cost Not Found"},
    {-50, "Player research not found!"},
    {-51, "Research is already in progress!"},
    {-52, "Not enough researches available!"},
    {-60, "Name already taken, but an alternate name was found."},
    {-2000, "Tournament expired or doesn't exist."},
    {-2010, "Invalid opponent."},
    {-2020, "Invalid battle."},
    {-2030, "Invalid battle state."},
    {-2040, "Match in progress."},
    {-2050, "Match cancelled."},
    {-2055, "Opponent is shielded."},
    {-2058, "Opponent version mismatch."},
    {-2060, "No Gacha Results."},
    {-2070, "User Resource not found."},
    {-2080, "Currency mismatch, can't convert or can't find currency type."},
    {-2090, "Insufficient Funds to buy or convert."},
    {-2100, "Invalid currency conversion."},
};

std::string TranslateErrorCode(int code)
{
    if (ICMultiplayer::hasErrorTexts)
        for (const ErrorText& known : kTexts)
            if (known.code == code) return known.text;
    return NameOf(LarkspurErrorCode(code));
}
