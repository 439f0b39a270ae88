#include "widgets/file/LumoAttach.h"

#include "engine/app/AppManager.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/file/LumoAttachAttrib.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QUrl>

// What scripts ask of an attachment.

namespace {

constexpr int FilePath = 724, FileSize = 804;

} // namespace

const ScriptMember<LumoAttach> LumoAttach::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {1, MemberId::FileName, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {2, FileSize, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {3, MemberId::ReadOnly, nullptr, &LumoAttach::set_FileProperty},
    {7, FilePath, &LumoAttach::get_FileProperty, &LumoAttach::set_FileProperty},
    {8, MemberId::Hidden, &LumoAttach::get_GdiProperty, &LumoAttach::set_GdiProperty},
};

const ScriptAction<LumoAttach> LumoAttach::s_actions[] = {
    {4, 524, &LumoAttach::raw_Open},
    {5, 132, &LumoAttach::raw_FileAttachAction},
    {6, 217, &LumoAttach::raw_Delete},
};

ScriptResult LumoAttach::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const ScriptResult result = readMember(*this, s_members, id, args, value);
    return result == ScriptResult::NotServed ? FileField::getProperty(id, args, value) : result;
}

ScriptResult LumoAttach::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    const ScriptResult result = writeMember(*this, s_members, id, args, value);
    return result == ScriptResult::NotServed ? FileField::setProperty(id, args, value) : result;
}

ScriptResult LumoAttach::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

ScriptResult LumoAttach::setValueStringFile(const QString &text)
{
    const QString path = AppManager::getConvertPath(appId(), text);
    if (!FileLib::exists(path)) {
        static const QRegularExpression s_webAddress("^(https?|HTTPS?):");
        VxLog::info(QStringLiteral("LumoAttach path: url"));
        if (text.contains(s_webAddress))
            showDonwloadPopup(text);
        return ScriptResult::Done;
    }
    VxLog::info(QStringLiteral("LumoAttach path: local"));
    const QByteArray bytes = contentsOf(path);
    if (bytes.isEmpty())
        return ScriptResult::NoRecord;
    const QString name = QFileInfo(path).fileName(); // packages unpack under escaped names
    setFileName(text.endsWith(name) ? name : QUrl::fromPercentEncoding(name.toUtf8()));
    attach(bytes);
    raiseEvent(WidgetEvent::ValueChanged);
    return ScriptResult::Done;
}

ScriptResult LumoAttach::get_FileProperty(int id, const CVarArrayX &, VariantX &value)
{
    if (!m_pAttrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value: {
        const auto file = fileData().isEmpty() ? nullptr : std::make_shared<ImageServer>();
        if (file)
            file->setLongBinary(fileData());
        value.setValueWithCObjectX(file);
        break;
    }
    case MemberId::FileName:
        value.setValueWithString(fileName());
        break;
    case FileSize:
        value.setValueWithInt(notes().size);
        break;
    case FilePath:
        value.setValueWithString(notes().path);
        break;
    }
    return ScriptResult::Done;
}

ScriptResult LumoAttach::set_FileProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<LumoAttachAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    Notes changed = notes();
    switch (id) {
    case MemberId::Value:
        if (value.type() == VariantX::String)
            return setValueStringFile(value.toStringX());
        if (value.type() == VariantX::EngineObject) {
            const auto *file = value.objectAs<ImageServer>();
            attach(file ? file->getLongBinary() : QByteArray());
        }
        return ScriptResult::Done;
    case MemberId::FileName:
        changed.name = value.toStringX();
        break;
    case FileSize:
        changed.size = value.toInt();
        break;
    case MemberId::ReadOnly:
        attrib->setOpensAtOnce(value.toBool());
        return ScriptResult::Done;
    case FilePath:
        changed.path = value.toStringX();
        break;
    }
    setNotes(changed);
    return ScriptResult::Done;
}

ScriptResult LumoAttach::raw_Open(const CVarArrayX &, VariantX &)
{
    openFile();
    return ScriptResult::Done;
}

// Arguments: what to do, and the path to store the file under.
ScriptResult LumoAttach::raw_FileAttachAction(const CVarArrayX &args, VariantX &)
{
    constexpr int store = 1134;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (args[1].toInt() != store || args.argCount() < 2)
        return ScriptResult::Done;
    const QString path = AppManager::getConvertPath(appId(), args[2].toStringX());
    return !fileData().isEmpty() && FileLib::makeFile(path, fileData()) ? ScriptResult::Done : ScriptResult::NoRecord;
}

ScriptResult LumoAttach::raw_Delete(const CVarArrayX &, VariantX &)
{
    attach({});
    return ScriptResult::Done;
}
