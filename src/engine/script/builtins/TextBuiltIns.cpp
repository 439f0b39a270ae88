#include "engine/app/AppSetting.h"
#include "engine/data/sql/SqlText.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/machine/ScriptOperators.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/device/SystemLib.h"
#include "foundation/graphics/Color.h"
#include "foundation/io/AES128.h"
#include "foundation/io/Base64.h"
#include "foundation/io/EncryptLib.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/io/Pasteboard.h"

#include <QRandomGenerator>

#include <random>

namespace {

ScriptResult raw_FormatString(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const QString place = QStringLiteral("%s");
    const QString format = args[1].toStringX();
    QString text = "";
    qsizetype from = 0;
    for (int i = 2; i <= args.argCount(); ++i) {
        const qsizetype found = format.indexOf(place, from);
        if (found < 0)
            break;
        text += QStringView(format).sliced(from, found - from);
        text += args[i].toStringX();
        checkLength(text.size());
        from = found + place.size();
    }
    text += QStringView(format).sliced(from);
    value = text;
    return ScriptResult::Done;
}

// The code of the first letter, or the text's two or three bytes as one number.
ScriptResult raw_GetASCII(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value = -1;
    const QString text = args[1].toStringX();
    const QString encoding = args[2].toStringX();
    if (text.isEmpty())
        return ScriptResult::Done;
    if (encoding.isEmpty()) {
        value = int(text[0].unicode());
        return ScriptResult::Done;
    }
    const bool isUtf8 = encoding == QLatin1String("UTF-8");
    if (!isUtf8 && encoding != QLatin1String("EUC-KR"))
        return ScriptResult::Done;
    const std::optional<QByteArray> bytes =
        TextEncoding::encode(text, isUtf8 ? TextEncoding::Utf8 : TextEncoding::EucKr);
    if (!bytes || bytes->isEmpty())
        return ScriptResult::Done;
    const auto byte = [&bytes](int index) { return int(uchar(bytes->at(index))); };
    if (bytes->size() == 2)
        value = isUtf8 ? byte(1) << 8 | byte(0) : byte(0) << 8 | byte(1);
    else if (bytes->size() == 3)
        value = byte(0) << 16 | byte(1) << 8 | byte(2);
    else
        value = byte(0);
    return ScriptResult::Done;
}

ScriptResult raw_GetChar(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value = QString(QChar(char16_t(args[1].toInt())));
    return ScriptResult::Done;
}

ScriptResult raw_Abs(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value = std::abs(args[1].toDouble());
    return ScriptResult::Done;
}

int randomNumber(int least, int most)
{
    return std::uniform_int_distribution<int>(least, most)(*QRandomGenerator::global());
}

// Different numbers as long as there are enough: a shuffle of the whole range, of which only the moved places are kept.
CVarArrayX randomNumbers(int least, int most, int count)
{
    const qint64 range = qint64(most) - least + 1;
    CVarArrayX numbers;
    QHash<int, int> moved;
    for (int i = 0; i < count; ++i) {
        if (range < count) {
            numbers.add(randomNumber(least, most));
            continue;
        }
        const int first = int(least + qint64(i));
        const int drawn = randomNumber(first, most);
        numbers.add(moved.value(drawn, drawn));
        moved[drawn] = moved.value(first, first);
    }
    return numbers;
}

ScriptResult raw_Random(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const int least = args[1].toInt();
    const int most = args[2].toInt();
    switch (args.argCount()) {
    case 0:
        value = randomNumber(0, std::numeric_limits<int>::max());
        return ScriptResult::Done;
    case 2:
        if (most > least)
            value = randomNumber(least, most);
        return ScriptResult::Done;
    case 3:
        checkElements(args[3].toInt());
        if (most >= least)
            value = randomNumbers(least, most, args[3].toInt());
        return ScriptResult::Done;
    default:
        return ScriptResult::BadArguments;
    }
}

ScriptResult raw_GetRgb(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() == 3)
        value = Color(args[1].toInt(), args[2].toInt(), args[3].toInt()).toArgb();
    return ScriptResult::Done;
}

ScriptResult raw_Encoding(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const QString text = args[1].toStringX();
    const QString method = args[2].toStringX();
    if (text.isEmpty() || method.isEmpty())
        return ScriptResult::Done;
    if (method == QLatin1String("BASE64"))
        value = Base64::base64String(text.toUtf8());
    else if (method != QLatin1String("URL"))
        value = text;
    else if (args[3].toStringX() == QLatin1String("EUC-KR"))
        value = URLEncoding::euckrEncoding(text);
    else
        value = URLEncoding::urlEncodeUsingEncoding(text, TextEncoding::Utf8);
    return ScriptResult::Done;
}

QString fromBase64(const QString &text)
{
    return TextEncoding::decode(Base64::dataWithBase64String(text), TextEncoding::Utf8);
}

ScriptResult raw_Decoding(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const QString text = args[1].toStringX();
    const QString method = args[2].toStringX();
    if (text.isEmpty() || method.isEmpty())
        return ScriptResult::Done;
    if (method == QLatin1String("BASE64"))
        value = fromBase64(text);
    else if (method == QLatin1String("URL"))
        value = URLEncoding::urlDecodeUsingEncoding(text, TextEncoding::Utf8);
    else
        value = text;
    return ScriptResult::Done;
}

QString aesKey()
{
    return plat::Bundle::property("foundation.aesKey").toString();
}

QString encrypted(const QString &text, const QString &method, bool isBase64)
{
    if (method.toUpper() == QLatin1String("AES128"))
        return AES128::AES128EncryptString(text, aesKey());
    if (method.toUpper() == QLatin1String("SHA256"))
        return EncryptLib::sha256Encrypt(text, isBase64);
    const QString result = EncryptLib::encrypt(text, method); // any other method is a key
    return isBase64 ? Base64::base64String(result.toUtf8()) : result;
}

QString decrypted(const QString &text, const QString &method, bool isBase64)
{
    if (method.toUpper() == QLatin1String("AES128"))
        return AES128::AES128DecryptString(text, aesKey());
    if (method.toUpper() == QLatin1String("SHA256"))
        return text;
    return EncryptLib::decrypt(isBase64 ? fromBase64(text) : text, method);
}

ScriptResult raw_Encrypt(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    enum { Encrypt = 1027, Decrypt = 1028 };
    const QString text = args[2].toStringX();
    const QString method = args[3].toStringX();
    const bool isBase64 = args[5].toBool();
    if (args[1].toInt() == Encrypt) {
        value = encrypted(text, method, isBase64); // "" when that fails: the plain text must not pass for a secret
    } else if (args[1].toInt() == Decrypt) {
        const QString result = decrypted(text, method, isBase64);
        value = result.isEmpty() ? text : result;
    } else {
        return ScriptResult::BadArguments;
    }
    return ScriptResult::Done;
}

// Escapes a text for use between single quotes; an empty one gives NULL, which needs no quotes.
ScriptResult raw_MakeSQLString(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QString text = args[1].toStringX();
    const AppSetting *setting = server.appSetting();
    value = text.isEmpty() ? "NULL" : sqlText(text, setting ? setting->getDataSourceInfoWithDBIndex(1) : nullptr);
    return ScriptResult::Done;
}

ScriptResult raw_SystemInformation(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    enum { Addresses = 1324, DeviceName = 1325 };
    if (args[1].toInt() == DeviceName)
        value = SystemLib::getDeviceName();
    else if (args[1].toInt() == Addresses)
        value.makeVarArray().add(SystemLib::getIPAddress());
    return ScriptResult::Done;
}

ScriptResult raw_GetResolution(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const QString side = args[1].toStringX();
    const plat::Device &device = plat::Device::current();
    if (side == QStringLiteral("가로") || side == QLatin1String("1239")) // "across"
        value = int(device.shownScreen().width() * device.scale * 2);
    else if (side == QStringLiteral("세로") || side == QLatin1String("1238")) // "down"
        value = int(device.shownScreen().height() * device.scale * 2);
    else
        value = -1;
    return ScriptResult::Done;
}

ScriptResult raw_NetworkCheck(FuncServer &, int, const CVarArrayX &, VariantX &value)
{
    value = SystemLib::getNetworkState();
    return ScriptResult::Done;
}

ScriptResult raw_IsRoutin(FuncServer &, int, const CVarArrayX &, VariantX &value)
{
    value = SystemLib::isJailBreak();
    return ScriptResult::Done;
}

ScriptResult raw_ClipBoardCopy(FuncServer &, int, const CVarArrayX &args, VariantX &)
{
    plat::Pasteboard::setItems({{{"public.utf8-plain-text", args[1].toStringX().toUtf8()}}});
    return ScriptResult::Done;
}

// Texts, numbers, ciphers, and facts about the device.
const BuiltIns s_builtIns{
    {3, "Encrypt", 104, 3, raw_Encrypt},
    {4, "FormatString", 105, 0, raw_FormatString},
    {12, "GetRgb", 113, 1, raw_GetRgb},
    {14, "GetASCII", 115, 1, raw_GetASCII},
    {26, "Abs", 131, 1, raw_Abs},
    {28, "GetChar", 515, 1, raw_GetChar},
    {30, "SystemInformation", 134, 1, raw_SystemInformation},
    {56, "MakeSQLString", 157, 1, raw_MakeSQLString},
    {84, "ClipBoardCopy", 183, 1, raw_ClipBoardCopy},
    {107, "Encoding", 0, 2, raw_Encoding},
    {108, "Decoding", 0, 2, raw_Decoding},
    {114, "IsRoutin", 835, 0, raw_IsRoutin},
    {115, "GetResolution", 0, 1, raw_GetResolution},
    {119, "NetworkCheck", 0, 0, raw_NetworkCheck},
    {306, "Random", 0, 0, raw_Random},
};

} // namespace
