#pragma once
#include <string>

class Routine;

// What the batch loader can do with any table, whatever its rows are.
class IDataManager {
public:
    virtual ~IDataManager() = default;

    virtual const std::string& GetName() const = 0;  // of the manager class
    virtual const std::string& FilePath() const = 0; // "Blueprints/db_Tips.json"
    virtual bool IsLoaded() const = 0;
    virtual int GetDataCount() const = 0;
    virtual float GetLoadProgress() const = 0;

    // Reads the whole table on the calling thread. Throws TableError and stays empty when its file cannot be read.
    virtual void Load() = 0;
    virtual Routine LoadCoroutine() = 0; // the same as a routine, which ends without a wait
    // Runs on the main thread once a worker's load has succeeded. Whatever a table changes outside itself belongs here.
    virtual void PostLoadData() = 0;
    // Drops the rows and whatever the manager derived from them; screens may go on holding rows.
    // Waits for a load that is running on another thread.
    virtual void Unload() = 0;
};
