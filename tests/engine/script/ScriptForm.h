#pragma once

#include "engine/document/CScriptDoc.h"
#include "engine/script/ScriptMessageInfo.h"
#include "engine/script/ScriptServer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/writer/Script.h"

#include <QMap>

// A document that is nothing but a script and a table of members, which take the place of widgets.
//
//     ScriptForm form("function twice(n) { return n * 2; }");
//     QCOMPARE(form.call("twice", {21}), "42");
class ScriptForm : public CScriptDoc
{
public:
    // What the form's own method 9001 does: shows a message box that has to be answered.
    static constexpr int MessageBox = 9001;
    static constexpr int RaiseEvent = 9002;  // calls the handler that the first argument names
    static constexpr int Outputs = 9003;     // writes "out" into its first argument
    static constexpr int NoSuchMember = 404; // nobody serves it

    explicit ScriptForm(const char *text) : ScriptForm(QString(text)) {}
    explicit ScriptForm(const QString &text, bool oneBased = false)
        : ScriptForm({text, 10, oneBased}, sample::Script{text}.tables({{"EDIT", 3}, {"LIST", 4}}))
    {}
    ScriptForm(const sample::Script &script, const sample::ScriptTables &tables,
               const QMap<QString, int> &versions = {})
    {
        sample::Archive bytes(versions);
        script.write(bytes, tables);
        read(bytes.file(), -1);
    }
    // A file's bytes; `behind` is the number that has to follow the script.
    explicit ScriptForm(const QByteArray &file, int behind = -1) { read(file, behind); }

    // The result as text; "-" when nothing ran.
    QString call(const QString &name, std::initializer_list<VariantX> args = {})
    {
        VariantX value;
        return callFunction(name, CVarArrayX::arguments(args), value) ? value.toStringX() : "-";
    }
    bool handle(const QString &name)
    {
        VariantX unused;
        return callMsgHandler(name, {}, unused);
    }

    // Members by "3.203" (script index of the widget, member) or "EDIT[2].203"
    ScriptResult getProperty(int index, int id, VariantX &value) override
    {
        return get(QString::number(index), id, value);
    }
    ScriptResult getPropertyWithObjName(const QString &name, int id, VariantX &value) override
    {
        return get(name, id, value);
    }
    ScriptResult setProperty(int index, int id, const CVarArrayX &, const VariantX &value) override
    {
        return set(QString::number(index), id, value);
    }
    ScriptResult setPropertyWithObjName(const QString &name, int id, const CVarArrayX &, const VariantX &value) override
    {
        return set(name, id, value);
    }
    ScriptResult action(int, int id, const CVarArrayX &args, VariantX &value) override
    {
        switch (id) {
        case MessageBox: {
            if (const std::optional<int> answer = ScriptMessageInfo::sharedInstance()->takeAnswer()) {
                value = *answer;
                return ScriptResult::Done;
            }
            boxes.push_back(std::make_shared<PausedScript>());
            throw ScriptPause(boxes.back());
        }
        case RaiseEvent:
            value = int(callMsgHandler(args[1].toStringX(), {}, value));
            return ScriptResult::Done;
        case Outputs: {
            VariantX &output = const_cast<VariantX &>(args[1]);
            output.setValueWithString("out");
            output.setOutputParam(true);
            return ScriptResult::Done;
        }
        default:
            return ScriptResult::NotServed;
        }
    }

    QMap<QString, VariantX> members;
    std::vector<std::shared_ptr<PausedScript>> boxes; // in the order in which they were shown

private:
    void read(const QByteArray &file, int behind)
    {
        CArchiveX archive(file);
        archive.serializeVersionMap();
        serializeScript(archive);
        if (behind != -1 && archive.toInt() != behind)
            qFatal("The script was not read to its end");
        executeScript();
    }
    ScriptResult get(const QString &object, int id, VariantX &value)
    {
        if (id == NoSuchMember)
            return ScriptResult::NotServed;
        value = members.value(QStringLiteral("%1.%2").arg(object).arg(id));
        return ScriptResult::Done;
    }
    ScriptResult set(const QString &object, int id, const VariantX &value)
    {
        if (id == NoSuchMember)
            return ScriptResult::NotServed;
        members[QStringLiteral("%1.%2").arg(object).arg(id)] = value;
        return ScriptResult::Done;
    }
};
