#pragma once

#include "samples/writer/Archive.h"

#include <functional>

namespace sample {

// One thing that an entry does.
struct Step : Object
{
    void write(Archive &archive) const final;

    QString event;
    QStringList conditions; // only read in entries of old forms
    QString output;         // the widget or variable that takes the answer
    bool goesOn = true;

protected:
    virtual void fields(Archive &archive) const = 0;
    virtual std::function<void(Archive &)> oldFields() const { return {}; }
    static ObjectPtr arguments(const QStringList &texts);
};

// Reads or writes a member of a widget, or calls it.
struct WidgetStep : Step
{
    WidgetStep(const QString &widgetName, int memberId) : widget(widgetName), member(memberId) {}
    int classId() const override { return 191; }

    QString widget;
    int member;
    QStringList args;
    bool isProperty = true;
    QString input; // a text in double quotes, a number, or a name

protected:
    void fields(Archive &archive) const override;
};

struct BuiltInStep : Step
{
    explicit BuiltInStep(int functionId, const QStringList &argumentTexts = {}) : id(functionId), args(argumentTexts) {}
    int classId() const override { return 190; }

    int id;
    QStringList args;

protected:
    void fields(Archive &archive) const override;
};

struct ScriptStep : Step
{
    explicit ScriptStep(const QString &functionName, const QStringList &argumentTexts = {})
        : name(functionName), args(argumentTexts)
    {}
    int classId() const override { return 189; }

    QString name;
    QStringList args;

protected:
    void fields(Archive &archive) const override;
    std::function<void(Archive &)> oldFields() const override;
};

// Runs a query or an outside call by its name.
struct NamedStep : Step
{
    enum Kind { Query = 192, OutsideCall = 289, OpenApi = 195 };

    NamedStep(Kind stepKind, const QString &callName) : kind(stepKind), name(callName) {}
    int classId() const override { return kind; }

    Kind kind;
    QString name;

protected:
    void fields(Archive &archive) const override { archive.text(name); }
};

struct Condition
{
    enum Comparison { Equal, Greater, GreaterEqual, Less, LessEqual, NotEqual };
    enum Join { End, And = 2, Or = 3 };

    QString left;
    Comparison comparison = Equal;
    QString right;
    Join join = End;
};

// What the designer lets happen before or after an event, without a script.
struct Entry : Object
{
    int classId() const override { return 286; }
    void write(Archive &archive) const override;
    template <class Kind, class... Values> Kind &step(const Values &...values)
    {
        auto made = std::make_shared<Kind>(values...);
        steps.push_back(made);
        return *made;
    }

    QString name;
    QString displayName;
    QList<Condition> conditions;
    std::vector<std::shared_ptr<Step>> steps;
    bool goesOn = true; // false: the following entries don't run, and the event is cancelled
};

// The entries of a form or a widget for each event.
class Processing
{
public:
    Entry &before(int event) { return add(m_before, event); }
    Entry &after(int event) { return add(m_after, event); }
    ObjectPtr table(const Archive &archive) const;

private:
    using Entries = QMap<int, std::vector<std::shared_ptr<Entry>>>;
    static Entry &add(Entries &entries, int event);

    Entries m_before, m_after;
};

} // namespace sample
