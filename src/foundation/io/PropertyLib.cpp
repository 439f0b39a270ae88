#include "foundation/io/PropertyLib.h"

#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"

#include <QFile>

#include <algorithm>

namespace {

const QChar s_heldLineBreak(0x1F); // stands in the file for a line break inside a value

bool isLineBreak(QChar c)
{
    return c == u'\n' || c == u'\r' || c == u'\v' || c == u'\f' || c == QChar(0x85) || c == QChar(0x2028) ||
           c == QChar(0x2029);
}

QString withoutLineBreaks(QString value)
{
    value.replace(QLatin1String("\r\n"), QString(s_heldLineBreak));
    std::replace_if(value.begin(), value.end(), isLineBreak, s_heldLineBreak);
    return value;
}

} // namespace

void PropertyLib::initWithFile(const QString &path)
{
    initWithString({});
    initProperty(path);
}

void PropertyLib::initWithString(const QString &text)
{
    m_mutableDic.emplace();
    m_saKeys.clear();
    m_bUnread = false;
    initPropertyWithString(text);
}

void PropertyLib::initProperty(const QString &path)
{
    if (!FileLib::exists(path))
        return;
    QFile file(path);
    QString text;
    if (file.open(QIODevice::ReadOnly))
        text = TextEncoding::decode(file.readAll(), TextEncoding::Utf8);
    if (text.isNull() || file.error() != QFileDevice::NoError) {
        VxLog::error(QStringLiteral("property file could not be read as UTF-8 - %1").arg(path));
        m_bUnread = true;
        return;
    }
    initPropertyWithString(text);
}

void PropertyLib::initPropertyWithString(const QString &text)
{
    for (auto start = text.begin(); start != text.end();) {
        const auto end = std::find_if(start, text.end(), isLineBreak);
        const auto equals = std::find(start, end, u'=');
        if (equals != end && equals != start)
            setString(QString(equals + 1, end - equals - 1).replace(s_heldLineBreak, u'\n'),
                      QString(start, equals - start));
        start = end == text.end() ? end : end + 1;
    }
}

QString PropertyLib::getString(const QString &key) const
{
    return m_mutableDic ? m_mutableDic->value(key, QStringLiteral("")) : QStringLiteral("");
}

int PropertyLib::getInt(const QString &key) const
{
    return Kiss::toInt32(getString(key));
}

float PropertyLib::getFloat(const QString &key) const
{
    return float(getDouble(key));
}

double PropertyLib::getDouble(const QString &key) const
{
    return Kiss::toDouble(getString(key));
}

bool PropertyLib::getBoolean(const QString &key) const
{
    const QString value = getString(key);
    qsizetype i = 0;
    while (i < value.size() && value[i].isSpace())
        ++i;
    if (i < value.size() && (value[i] == u'-' || value[i] == u'+'))
        ++i;
    while (i < value.size() && value[i] == u'0')
        ++i;
    return i < value.size() && QStringView(u"YyTt123456789").contains(value[i]);
}

bool PropertyLib::getIs80Builder() const
{
    return m_mutableDic && m_mutableDic->contains(QStringLiteral("com.tarnwick.vkandroid.project.folbry"));
}

bool PropertyLib::setString(const QString &value, const QString &key)
{
    if (key.isEmpty() || key.contains(u'=') || std::any_of(key.begin(), key.end(), isLineBreak))
        return false;
    if (!m_mutableDic)
        return true;
    if (!m_mutableDic->contains(key))
        m_saKeys += key;
    m_mutableDic->insert(key, StringLib::nonString(value));
    return true;
}

bool PropertyLib::saveFile(const QString &path)
{
    if (path.isEmpty())
        return false;
    if (m_bUnread) {
        VxLog::error(QStringLiteral("property file not saved, since the old one could not be read - %1").arg(path));
        return false;
    }
    if (!FileLib::exists(path) && !FileLib::makeFile(path)) {
        VxLog::error(QStringLiteral("property file creation failed - %1").arg(path));
        return false;
    }
    QString text;
    for (const QString &key : m_saKeys)
        text += key + u'=' + withoutLineBreaks(m_mutableDic->value(key)) + u'\n';
    return FileLib::makeFile(path, text.toUtf8());
}
