#include "platform/services/OtherApps.h"

#include "platform/core/CallLog.h"
#include "platform/core/Calls.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"

#include <QFile>
#include <QFileInfo>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QMimeDatabase>
#include <QProcess>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QUrl>

#include <algorithm>

namespace plat {

namespace {

const QStringList kUsualSchemes{"http", "https", "mailto"};

QString schemeOf(const QString &address)
{
    return address.section(':', 0, 0).toLower();
}

QString fileIn(const QVariant &item)
{
    return QFileInfo(item.toString()).isAbsolute() && QFile::exists(item.toString()) ? item.toString() : QString();
}

// The programs that hand over a letter or a file don't tell that nobody takes it.
bool hasProgramFor(const QString &type)
{
    QProcess question;
    question.start("xdg-mime", {"query", "default", type});
    return question.waitForFinished(3000) && !question.readAllStandardOutput().trimmed().isEmpty();
}

bool hasMailProgram()
{
    return hasProgramFor("x-scheme-handler/mailto");
}

// A program for all texts takes one of a kind of its own, too.
bool hasViewer(const QString &file)
{
    const QMimeType type = QMimeDatabase().mimeTypeForFile(file);
    return std::ranges::any_of(QStringList(type.name()) + type.allAncestors(), hasProgramFor);
}

// A program may come as a file from a server or an app, and would run at once.
bool startsProgram(const QString &file)
{
    const QMimeType type = QMimeDatabase().mimeTypeForFile(file);
    static const QStringList programs{"application/x-desktop",      "application/x-executable",
                                      "application/x-java-archive", "application/x-ms-dos-executable",
                                      "application/x-ms-shortcut",  "application/x-msi"};
    return !type.inherits("application/json") && // JSON counts as a script
           std::ranges::any_of(programs, [&](const QString &program) { return type.inherits(program); });
}

// Another user may have written the address. xdg-email takes a "mailto:" with all that it attaches, and what stands
// behind the end of a quotation goes to the mail program as further settings.
bool isOnlyAddress(const QString &text)
{
    static const QRegularExpression marks("^mailto:|[\\\\\\x01]|'(,|$)");
    return !marks.match(QUrl::fromPercentEncoding(text.toUtf8())).hasMatch();
}

// Some mail programs take along what the "mailto:" of another user names.
bool attachesFiles(const QString &address)
{
    static const QRegularExpression file("[?&;]\\s*attach\\w*\\s*=", QRegularExpression::CaseInsensitiveOption);
    return schemeOf(address) == "mailto" && file.match(QUrl::fromPercentEncoding(address.toUtf8())).hasMatch();
}

// The programs of this computer.
class DesktopApps : public OtherApps
{
public:
    bool canOpen(const QString &address) override
    {
        return kUsualSchemes.contains(schemeOf(address)) && (schemeOf(address) != "mailto" || hasMailProgram());
    }
    bool open(const QString &address) override
    {
        return canOpen(address) && !attachesFiles(address) && hand("xdg-open", {address});
    }
    bool canSend(bool mail) override
    {
        return mail && !QStandardPaths::findExecutable("xdg-email").isEmpty() && hasMailProgram();
    }
    void compose(const Letter &letter, std::function<void(Sent)> done) override;
    void share(const QVariantList &items, View *anchor, std::function<void(bool)> done) override;
    bool preview(const QString &file) override;

private:
    static bool hand(const QString &program, const QStringList &words)
    {
        return !QStandardPaths::findExecutable(program).isEmpty() && QProcess::startDetached(program, words);
    }
    static QString kept(const QVariant &item, int number); // the file that holds the item

    Calls m_calls;
};

void DesktopApps::compose(const Letter &letter, std::function<void(Sent)> done)
{
    QStringList words{"--utf8"};
    if (!letter.subject.isEmpty()) // the mail program refuses empty texts
        words << "--subject" << letter.subject;
    if (!letter.text.isEmpty())
        words << "--body" << letter.text;
    const auto add = [&](const QString &option, const QStringList &values) {
        for (const QString &value : values) {
            if (value.startsWith('-') || (option != "--attach" && !isOnlyAddress(value))) // "-" begins an option
                continue;
            if (!option.isEmpty())
                words << option;
            words << value;
        }
    };
    add("--cc", letter.copy);
    add("--bcc", letter.blind);
    add("--attach", letter.files);
    add({}, letter.to);
    const Sent sent = canSend(letter.mail) && hand("xdg-email", words) ? Done : Failed;
    m_calls.after(0, [done, sent] { done(sent); });
}

QString DesktopApps::kept(const QVariant &item, int number)
{
    if (!fileIn(item).isEmpty())
        return fileIn(item);
    const bool isImage = item.canConvert<QImage>() && !item.value<QImage>().isNull();
    QFile file(Device::temporary() + QString(isImage ? "/shared%1.png" : "/shared%1.txt").arg(number));
    if (!file.open(QIODevice::WriteOnly))
        return {};
    file.write(isImage ? png(item.value<QImage>()) : item.toString().toUtf8());
    return file.fileName();
}

// Opens a copy, since the file may become another one after the look at it. Whoever changes the copy has to save it
// elsewhere.
bool DesktopApps::preview(const QString &file)
{
    QTemporaryDir folder(Device::temporary() + "/preview-XXXXXX");
    folder.setAutoRemove(false); // it goes when this program ends
    const QString copy = folder.filePath(QFileInfo(file).fileName());
    return QFile::copy(fileIn(file), copy) && QFile::setPermissions(copy, QFile::ReadOwner) && !startsProgram(copy) &&
           hand("xdg-open", {copy}) && hasViewer(copy); // without a program the browser may show it
}

void DesktopApps::share(const QVariantList &items, View *, std::function<void(bool)> done)
{
    bool opened = false;
    for (int i = 0; i < items.size(); ++i) {
        const QString text = items[i].toString();
        opened |= canOpen(text) ? open(text) : preview(kept(items[i], i));
    }
    m_calls.after(0, [done, opened] { done(opened); });
}

// A device without other programs: it only notes what they were asked for.
class ScriptedApps : public OtherApps
{
public:
    bool canOpen(const QString &address) override
    {
        return address.contains(':') && schemes().contains(schemeOf(address));
    }
    bool open(const QString &address) override
    {
        if (!canOpen(address))
            return false;
        CallLog::add("open", address);
        return true;
    }
    bool canSend(bool) override { return true; }
    void compose(const Letter &letter, std::function<void(Sent)> done) override;
    void share(const QVariantList &items, View *anchor, std::function<void(bool)> done) override;
    bool preview(const QString &file) override
    {
        if (fileIn(file).isEmpty())
            return false;
        CallLog::add("preview", file);
        return true;
    }

private:
    static QStringList schemes() // the schemes in opens.txt, one a line
    {
        QFile file(Device::folder() + "/opens.txt");
        if (!file.open(QIODevice::ReadOnly))
            return kUsualSchemes;
        return QString::fromUtf8(file.readAll()).toLower().split(QRegularExpression("\\s+"), Qt::SkipEmptyParts);
    }

    Calls m_calls;
};

void ScriptedApps::compose(const Letter &letter, std::function<void(Sent)> done)
{
    QJsonObject parts;
    const auto add = [&](const QString &name, const QStringList &values) {
        if (!values.join("").isEmpty())
            parts.insert(name, values.size() == 1 ? QJsonValue(values[0]) : QJsonArray::fromStringList(values));
    };
    add("to", letter.to);
    add("copy", letter.copy);
    add("blind", letter.blind);
    add("subject", {letter.subject});
    add("text", {letter.text});
    add("files", letter.files);
    CallLog::add(letter.mail ? "mail" : "message", QJsonDocument(parts).toJson(QJsonDocument::Compact));
    m_calls.after(0, [done] { done(Done); });
}

void ScriptedApps::share(const QVariantList &items, View *, std::function<void(bool)> done)
{
    QJsonArray parts;
    for (const QVariant &item : items) {
        const auto image = item.canConvert<QImage>() ? item.value<QImage>() : QImage();
        parts.append(image.isNull() ? item.toString()
                                    : QString("picture %1 x %2").arg(image.width()).arg(image.height()));
    }
    CallLog::add("share", QJsonDocument(parts).toJson(QJsonDocument::Compact));
    m_calls.after(0, [done] { done(true); });
}

} // namespace

std::unique_ptr<OtherApps> OtherApps::make()
{
    if (Device::folder().isEmpty())
        return std::make_unique<DesktopApps>();
    return std::make_unique<ScriptedApps>();
}

} // namespace plat
