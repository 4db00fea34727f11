#pragma once
// Small operations that several features share.

#include "engine/Prelude.h"

struct Utils {
    /// "01h 05m 09s", without the hours below one hour; the unit letters are translated.
    static std::string GetTimeStr(float sec);
    /// Level by level, `parent` itself first.
    static Ref<Entity> FindChild(const std::string& name, Ref<Entity> parent);
    /// On the infinite line; `start` when both ends are the same.
    static Vec3 ProjectPointOnLine(Vec3 point, Vec3 start, Vec3 end);
    /// "event>key>key>value" gives the event's name and {"key": {"key": "value"}}; null when there is only a name.
    static Node ParseAnalyticsString(const std::string& entry, std::string& eventName);
    /// Sends such an entry to the game's own service; an empty one is none.
    static void SendAnalytics(const std::string& entry);
    /// Whether the pointer is over the interface, or was when it went down in this frame, except over what lets taps
    /// through.
    static bool IsBlockedByUI();
    template <class List> static void Shuffle(List& list) {
        for (int i = 0; i < int(list.size()) - 1; ++i)
            std::swap(list[size_t(i)], list[size_t(Random::Range(i, int(list.size())))]);
    }
};

/// Diagnostics: silent in a release build, except for errors.
struct MyDebug {
    static inline bool disable = false;  // errors too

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
    /// Also in a release build; the colour stands in the line as a mark.
    static void Log(const std::string& text, Color color, const Object* context = nullptr);
};
