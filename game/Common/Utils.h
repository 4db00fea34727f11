#pragma once
// Small functions that several features share.

#include "engine/Prelude.h"

struct Utils {
    /// "01h 05m 09s", without the hours below one hour; the unit letters are translated.
    static std::string GetTimeStr(float sec);
    /// Searches level by level, beginning with `parent` itself.
    static Ref<Entity> FindChild(const std::string& name, Ref<Entity> parent);
    /// Projects onto the infinite line. Returns `start` when both ends are the same.
    static Vec3 ProjectPointOnLine(Vec3 point, Vec3 start, Vec3 end);
    /// "event>key>key>value" gives the event's name and {"key": {"key": "value"}}; null when there is only a name.
    static Node ParseAnalyticsString(const std::string& entry, std::string& eventName);
    /// Sends such an entry to analytics. Does nothing when it is empty.
    static void SendAnalytics(const std::string& entry);
    /// Whether the interface is under the pointer, now or when the pointer went down in this frame. Elements that let
    /// taps through do not count.
    static bool IsBlockedByUI();
    template <class List> static void Shuffle(List& list) {
        for (int i = 0; i < int(list.size()) - 1; ++i)
            std::swap(list[size_t(i)], list[size_t(Random::Range(i, int(list.size())))]);
    }
};

/// Logs messages for developers. In a release build it logs only errors.
struct MyDebug {
    static inline bool disable = false;  // true: logs nothing, not even errors

#ifdef NDEBUG
    static void Log(const std::string&, const Object* = nullptr) {}
    static void LogWarning(const std::string&, const Object* = nullptr) {}
    static void ColorLog(const Object*, const std::string&, Color = {}) {}
#else
    static void Log(const std::string& text, const Object* context = nullptr) { engine::Log::Info(context, text); }
    static void LogWarning(const std::string& text, const Object* context = nullptr) {
        engine::Log::Warning(context, text);
    }
    static void ColorLog(const Object* context, const std::string& text, Color color = {}) {
        Log(text, color, context);
    }
#endif
    static void LogError(const std::string& text, const Object* context = nullptr) {
        if (!disable) engine::Log::Error(context, text);
    }
    /// Logs in a release build, too. The colour is written into the line as a mark.
    static void Log(const std::string& text, Color color, const Object* context = nullptr);
};
