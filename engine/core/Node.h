#pragma once
// A value tree: what text files and records are read into and written from. Keeps the order of
// keys and the line of each value.

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

class Node {
public:
    enum class Kind { Null, Bool, Int, Float, String, List, Map };
    using Entry = std::pair<std::string, Node>;

    Node() = default;
    Node(bool value) : kind(Kind::Bool), whole(value) {}
    Node(int value) : kind(Kind::Int), whole(value) {}
    Node(int64_t value) : kind(Kind::Int), whole(value) {}
    Node(double value) : kind(Kind::Float), number(value) {}
    Node(float value);  // the shortest text that reads as the same float
    Node(std::string value) : kind(Kind::String), text(std::move(value)) {}
    Node(const char* value) : kind(Kind::String), text(value) {}
    static Node List() { return OfKind(Kind::List); }
    static Node Map() { return OfKind(Kind::Map); }

    Kind GetKind() const { return kind; }
    bool IsNull() const { return kind == Kind::Null; }
    bool IsNumber() const { return kind == Kind::Int || kind == Kind::Float; }
    bool IsString() const { return kind == Kind::String; }
    bool IsList() const { return kind == Kind::List; }
    bool IsMap() const { return kind == Kind::Map; }
    const char* KindName() const;

    // A value of another kind gives the fallback; whole and decimal numbers convert into each other.
    bool AsBool(bool fallback = false) const;
    int64_t AsInt(int64_t fallback = 0) const;
    double AsNumber(double fallback = 0) const;
    float AsFloat(float fallback = 0) const { return float(AsNumber(fallback)); }
    const std::string& AsString() const { return text; }  // empty for other kinds
    std::string AsString(const std::string& fallback) const { return IsString() ? text : fallback; }

    size_t Size() const { return kind == Kind::List ? items.size() : entries.size(); }
    const Node& operator[](size_t index) const;  // null when there is none
    const Node& operator[](int index) const { return (*this)[size_t(index)]; }
    const Node& operator[](std::string_view key) const;  // null when there is none
    const Node& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    const Node* Find(std::string_view key) const;

    const std::vector<Node>& Items() const { return items; }
    const std::vector<Entry>& Entries() const { return entries; }
    std::vector<Node>& Items() { return items; }
    std::vector<Entry>& Entries() { return entries; }

    /// Makes this a list or a map when it is null.
    Node& Add(Node value);
    Node& Set(std::string_view key, Node value);
    void Remove(std::string_view key);

    int line = 0;

    /// JSON text. Short lists and maps stay on one line when `indent` is above 0.
    std::string ToText(int indent = 0) const;

private:
    static Node OfKind(Kind kind) {
        Node node;
        node.kind = kind;
        return node;
    }
    Kind kind = Kind::Null;
    int64_t whole = 0;
    double number = 0;
    std::string text;
    std::vector<Node> items;
    std::vector<Entry> entries;
};

/// What is wrong with a text that could not be read.
struct ParseError {
    int line = 0;
    std::string message;
};

/// Reads JSON, in which comments are allowed and a key may not occur twice. False when the text is broken.
bool ParseJson(std::string_view text, Node& out, ParseError& error);
/// Null when it is broken.
Node ParseJson(std::string_view text);

}  // namespace engine
