#pragma once
#include <map>
#include <string>

/// Values that the states of one machine share, by name. A name has a value of one type at a time; reading it as
/// another type returns the default. The owner can save the blackboard, so that it survives a restart.
class Blackboard {
public:
    void SetInt(const std::string& key, int value) { Set(intValues, key, value); }
    void SetFloat(const std::string& key, float value) { Set(floatValues, key, value); }
    void SetString(const std::string& key, const std::string& value) { Set(stringValues, key, value); }
    void SetBool(const std::string& key, bool value) { Set(boolValues, key, value); }

    int GetInt(const std::string& key, int defaultValue = 0) const { return Get(intValues, key, defaultValue); }
    float GetFloat(const std::string& key, float defaultValue = 0) const { return Get(floatValues, key, defaultValue); }
    std::string GetString(const std::string& key, const std::string& defaultValue = "") const {
        return Get(stringValues, key, defaultValue);
    }
    bool GetBool(const std::string& key, bool defaultValue = false) const { return Get(boolValues, key, defaultValue); }

    bool HasKey(const std::string& key) const;
    void Remove(const std::string& key);
    void Clear();

    /// Stores everything as one text under that key of the saved game. It reaches the disk with the next save.
    void Save(const std::string& saveId) const;
    /// Replaces everything by what was saved there. Does nothing if there is no such key. If the text cannot be read,
    /// the blackboard is empty afterwards.
    void Load(const std::string& saveId);

private:
    template <class T> using Table = std::map<std::string, T>;
    template <class T> void Set(Table<T>& table, const std::string& key, const T& value) {
        if (key.empty()) return;
        Remove(key);
        table[key] = value;
    }
    template <class T> static T Get(const Table<T>& table, const std::string& key, const T& defaultValue) {
        const auto found = table.find(key);
        return found == table.end() ? defaultValue : found->second;
    }

    Table<std::string> stringValues;
    Table<float> floatValues;
    Table<int> intValues;
    Table<bool> boolValues;
};
