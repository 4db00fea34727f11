#pragma once
// What the game remembers between runs: one value per key, in one file of the save folder.

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <variant>
#include <vector>

namespace engine {

/// A key-value store. Sets are visible at once and become durable together at the next commit: all
/// or none of them, also when the process is killed in the middle. A value of another type, and a
/// number that is none or too large, reads as the default.
class PreferenceStore {
public:
    /// Opens or creates the file. Empty: nothing is kept beyond this object. A damaged file is set
    /// aside and a new one begun; where nothing can be written the store goes on in memory with what the file
    /// holds, and each commit tries again. Both are said once in the log.
    explicit PreferenceStore(std::string file = "");
    ~PreferenceStore();  // does not commit

    int GetInt(const std::string& key, int defaultValue = 0) const;
    float GetFloat(const std::string& key, float defaultValue = 0) const;
    std::string GetString(const std::string& key, const std::string& defaultValue = "") const;
    void SetInt(const std::string& key, int value) { Set(key, int64_t(value)); }
    void SetFloat(const std::string& key, float value) { Set(key, double(value)); }
    void SetString(const std::string& key, std::string value) { Set(key, std::move(value)); }

    bool Has(const std::string& key) const { return values.contains(key); }
    void Delete(const std::string& key);
    void DeleteAll();
    std::vector<std::string> Keys() const;

    /// True when everything set or deleted so far is on disk. What failed is tried again next time.
    bool Commit();
    /// Only these keys; the others wait for their own commit.
    bool Commit(const std::vector<std::string>& keys);
    /// What was committed so far survives a power cut from now on. Slow: for what the player paid for.
    bool Secure();

    /// False while nothing can be written: the values live in memory only.
    bool IsDurable() const { return database && !saidItFailed; }

private:
    using Value = std::variant<int64_t, double, std::string>;
    struct Database;

    void Set(const std::string& key, Value value);
    void Open(const std::string& file);
    bool OpenAgain();
    bool Write(const std::vector<std::string>& keys);

    std::map<std::string, Value> values;
    std::set<std::string> changed;  // set or deleted since their last commit
    std::unique_ptr<Database> database;
    std::string unwritten;  // the file, while it cannot be written
    bool saidItFailed = false;
};

/// The game's own store. Usable from the first line of the program on; until a folder is given it
/// lives in memory.
struct Preferences {
    static PreferenceStore& Store();
    static void Open(const std::string& file);

    static int GetInt(const std::string& key, int defaultValue = 0) { return Store().GetInt(key, defaultValue); }
    static float GetFloat(const std::string& key, float defaultValue = 0) {
        return Store().GetFloat(key, defaultValue);
    }
    static std::string GetString(const std::string& key, const std::string& defaultValue = "") {
        return Store().GetString(key, defaultValue);
    }
    static void SetInt(const std::string& key, int value) { Store().SetInt(key, value); }
    static void SetFloat(const std::string& key, float value) { Store().SetFloat(key, value); }
    static void SetString(const std::string& key, std::string value) { Store().SetString(key, std::move(value)); }
    static bool Has(const std::string& key) { return Store().Has(key); }
    static void Delete(const std::string& key) { Store().Delete(key); }
    static void DeleteAll() { Store().DeleteAll(); }
    static bool Commit() { return Store().Commit(); }
    static bool Commit(const std::vector<std::string>& keys) { return Store().Commit(keys); }
};

}  // namespace engine
