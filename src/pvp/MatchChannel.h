#pragma once

// The channel of the player's showdown. Nothing is published there yet.
void MatchChannelSubscribe();
void MatchChannelUnsubscribe();
