#pragma once
// The values that the game keeps between runs: one for each key, all in one file of the save folder.

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <variant>
#include <vector>

namespace engine {

/// A key-value store. A value that is set can be read at once, but is on disk only after the next commit. A commit
/// writes all changes or none, even if the process is killed in the middle. When a stored value has another type or is
/// no valid number, reading it gives the default.
class PreferenceStore {
public:
    /// Opens or creates the file. With an empty name the values exist only in memory. A damaged file is renamed, and a
    /// new one is begun. When the file cannot be written, the store reads it, goes on in memory, and tries to write
    /// again at each commit. Both faults are logged once.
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

    /// Writes all changes. False when that failed; the next commit then tries again.
    bool Commit();
    /// Writes only the changes of these keys.
    bool Commit(const std::vector<std::string>& keys);
    /// Makes sure that everything committed so far survives a power cut. This is slow, so use it only for things that
    /// the player has paid for.
    bool Secure();

    /// False while the file cannot be written, so that values exist only in memory.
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

/// The game's own store. It can be used from the program's start; until the save folder is set, it exists only in
/// memory.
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
