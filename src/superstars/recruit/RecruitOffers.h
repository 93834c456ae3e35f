#pragma once

class WrestlerData;

// Recruiting may bring offers: those of the running ones whose group, era or stable, and stars are the superstar's.
void RegisterRecruitOffers(const WrestlerData& recruit);
