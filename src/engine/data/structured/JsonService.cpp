#include "engine/data/structured/JsonService.h"

#include "engine/data/structured/StructDataObject.h"
#include "engine/roles/RowScroll.h"
#include "engine/script/objects/JsonServer.h"
#include "engine/widget/CAtom.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

namespace {

QString jsonText(const QString &text)
{
    const QByteArray list = QJsonDocument(QJsonArray{text}).toJson(QJsonDocument::Compact);
    return QString::fromUtf8(list.mid(1, list.size() - 2));
}

QString member(const IStructDataNode &node, const QString &value)
{
    return jsonText(node.getKey()) + ':' + value;
}

// What a designer wrote may hold escapes of its own.
QString quotedLiteral(const QString &text)
{
    return '"' + QString(text).replace(u'"', "\\\"").replace(u'\n', "\\n").replace(u'\r', "\\r") + '"';
}

// A number or a truth value of the form. Anything else in its place would change what the request says.
QString bare(const QString &value)
{
    static const QRegularExpression s_scalar(
        R"(\A(?:-?(?:0|[1-9][0-9]*)(?:\.[0-9]+)?(?:[eE][-+]?[0-9]+)?|true|false|null)\z)");
    return value.isEmpty() ? "null" : s_scalar.match(value).hasMatch() ? value : jsonText(value);
}

constexpr int PlaceDigits = 10;

// Qt sorts the members of an object by name. With its place in front of each name they keep the order of the reply.
QByteArray withPlaces(const QByteArray &json)
{
    QByteArray result;
    qsizetype done = 0;
    qsizetype textStart = 0; // behind the opening quote of the last text
    bool isInText = false;
    for (qsizetype i = 0; i < json.size(); ++i) {
        if (isInText && json[i] == '\\') {
            ++i;
        } else if (json[i] == '"') {
            isInText = !isInText;
            textStart = isInText ? i + 1 : textStart;
        } else if (!isInText && json[i] == ':' && textStart > done) {
            result += json.sliced(done, textStart - done) + QByteArray::number(i).rightJustified(PlaceDigits, '0');
            done = textStart;
        }
    }
    return result + json.sliced(done);
}

QString withoutPlace(const QString &name)
{
    return name.mid(PlaceDigits);
}

// The values of a reply. A null is the text "null" for forms.
QVariant toValues(const QJsonValue &json)
{
    if (json.isNull())
        return "null";
    if (json.isArray()) {
        QVariantList values;
        for (const QJsonValue element : json.toArray())
            values.append(toValues(element));
        return values;
    }
    if (json.isObject()) {
        const QJsonObject object = json.toObject();
        QVariantMap values;
        for (auto member = object.begin(); member != object.end(); ++member)
            values.insert(withoutPlace(member.key()), toValues(member.value()));
        return values;
    }
    return json.toVariant();
}

VariantX toScriptValue(const QVariant &scalar)
{
    if (scalar.typeId() == QMetaType::QString)
        return scalar.toString();
    const double number = scalar.toDouble();
    // A double keeps 15 digits. The numbers of orders and posts have more.
    if (scalar.typeId() == QMetaType::LongLong && qAbs(number) > 9007199254740992.0)
        return Decimal(scalar.toLongLong());
    return number;
}

} // namespace

QString JsonService::makeString(const StructDataObject &object)
{
    QStringList members;
    for (const auto &node : object.sendStructDataList()) {
        const QString &variable = node->getVariable();
        QString value;
        if (node->getValueType() == IStructDataNode::Records)
            value = writeRecordArray(*node);
        else if (node->getValueType() == IStructDataNode::List)
            value = writeStringArray(*node);
        else
            value = quoted(variable, resolved(variable));
        if (!value.isNull())
            members.append(member(*node, value));
    }
    return '{' + members.join(u',') + '}';
}

QString JsonService::quoted(const QString &variable, const QString &value) const
{
    return isVariable(variable) ? jsonText(value) : quotedLiteral(value);
}

// Null when the node names no widget, whose values these would be.
QString JsonService::writeStringArray(const IStructDataNode &node) const
{
    const QString name = node.getVariable().mid(1);
    const CAtom *atom = isVariable(node.getVariable()) ? findAtom(name) : nullptr;
    if (!atom)
        return {};
    QStringList values;
    if (const RowScroll *scroll = atom->getRowScroll()) {
        for (int row = 0; row < scroll->builtContent(); ++row)
            values.append(jsonText(getRequestParameterValue(name, row)));
    } else {
        values.append(jsonText(getRequestParameterValue(name)));
    }
    return '[' + values.join(u',') + ']';
}

// Widgets that stand in no list make one record.
QString JsonService::writeRecordArray(const IStructDataNode &node) const
{
    QStringList records;
    const int count = qMax(1, getRequestArrayCount(node));
    for (int row = 0; row < count; ++row)
        records.append('{' + writeRecord(node, row) + '}');
    return '[' + records.join(u',') + ']';
}

QString JsonService::writeRecord(const IStructDataNode &node, int rowIndex) const
{
    QStringList members;
    for (const auto &child : node.getValue()) {
        if (!child->getValue().empty())
            continue;
        const QString &variable = child->getVariable();
        const QString value = isVariable(variable) ? getRequestParameterValue(variable.mid(1), rowIndex) : variable;
        const bool isText = QList<int>{0, 6, 8}.contains(child->getDataType());
        if (isText)
            members.append(member(*child, quoted(variable, value)));
        else
            members.append(member(*child, isVariable(variable) || value.isEmpty() ? bare(value) : value));
    }
    return members.join(u',');
}

VariantX JsonService::executeService(const StructDataObject &object, const QVariant &reply)
{
    const QJsonDocument document = QJsonDocument::fromJson(withPlaces(reply.toString().toUtf8()));
    if (document.isNull())
        return {};
    const QJsonValue json = document.isArray() ? QJsonValue(document.array()) : document.object();
    bindingJsonObject(json, object, "", -1);
    applyBrowseAtomValue();
    VariantX result;
    result.setValueWithCObjectX(std::make_shared<JsonServer>(toValues(json)));
    return result;
}

void JsonService::bindingJsonObject(const QJsonValue &json, const StructDataObject &object, const QString &path,
                                    int rowIndex)
{
    const IStructDataNode *node = object.findReceiveStructDataNode(path);
    if (json.isObject()) {
        const QJsonObject members = json.toObject();
        for (auto member = members.begin(); member != members.end(); ++member) {
            const QString name = withoutPlace(member.key());
            const QString memberPath = path.isEmpty() ? name : path + '.' + name;
            if (object.findReceiveStructDataNode(memberPath))
                bindingJsonObject(member.value(), object, memberPath, rowIndex);
        }
    } else if (json.isArray()) {
        const bool hasRows = path.isEmpty() || (node && (node->getValueType() == IStructDataNode::List ||
                                                         node->getValueType() == IStructDataNode::Records));
        if (hasRows && node)
            beginRows(*node);
        else if (hasRows)
            for (const auto &each : object.receiveStructDataList())
                beginRows(*each);
        int row = 0;
        for (const QJsonValue element : json.toArray())
            bindingJsonObject(element, object, path, hasRows ? row++ : rowIndex);
    } else if (node && !node->getVariable().isEmpty()) {
        setValue(toScriptValue(toValues(json)), node->getVariable(), rowIndex);
    }
}
