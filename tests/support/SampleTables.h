#pragma once

// The tables of the sample content, which the game downloads at start-up.
//
//     TestRun run;
//     LoadSampleTables();
//     Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData("SS_101");
void ShipSampleTables(); // only their zip, as if just downloaded
void LoadSampleTables(); // those that a test before has loaded are kept
