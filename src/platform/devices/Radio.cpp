/*
 * Plays Bluetooth among the radios of one process, which find each other through the list all().
 * Requests to a peer run later through m_calls and look the peer up by its id only then, so one
 * that has gone meanwhile is noticed. A radio must link to a peer before it can explore, watch,
 * read or write there; the link is kept on the asking side alone, in m_links. Values go the other
 * way through send(), a short queue and deliver(), which hands them to the watchers.
 */
#include "platform/devices/Radio.h"

#include "platform/core/CallLog.h"
#include "platform/core/Handler.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUuid>

#include <algorithm>

namespace plat {

namespace {

constexpr double kHop = 0.01; // seconds that a value is on its way
constexpr size_t kQueue = 3;  // values that wait at most
constexpr int kLongest = 20;  // bytes of a notified value

} // namespace

std::vector<Radio *> &Radio::all()
{
    // Holds bare pointers and owns nothing: the constructor adds a radio, the destructor takes it
    // out.
    static std::vector<Radio *> radios;
    return radios;
}

Radio *Radio::at(const Id &id)
{
    const auto found = std::find_if(all().begin(), all().end(), [&](const Radio *radio) { return radio->m_id == id; });
    return found == all().end() ? nullptr : *found;
}

Radio::Radio(const QString &peers) : m_id(QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper())
{
    all().push_back(this);
    if (!peers.isEmpty())
        addPeers(peers);
}

Radio::~Radio()
{
    // Must come first. The radios in m_peers are destroyed after this body, and their destructors
    // walk the list too; they must not meet this radio, whose m_links has gone by then.
    std::erase(all(), this);
    for (Radio *radio : all())
        if (radio->m_links.removeOne(m_id))
            radio->m_calls.after(0, [radio, id = m_id] { notify(radio->onLink, id, false); });
}

void Radio::addPeers(const QString &file)
{
    QFile text(file);
    if (!text.open(QFile::ReadOnly))
        return;
    // Text that is not a JSON list gives an empty array, and so no peers.
    for (const QJsonValue &one : QJsonDocument::fromJson(text.readAll()).array()) {
        Radio *peer = m_peers.emplace_back(std::make_unique<Radio>()).get();
        peer->m_nSignal = one["signal"].toInt(peer->m_nSignal);
        QList<Value> values;
        QMap<Id, QStringList> texts;
        for (const QJsonValue &value : one["values"].toArray()) {
            const QVariantList words = value["uses"].toArray().toVariantList();
            // Ids are compared letter by letter, hence the capitals here and in m_id.
            const Id id = value["id"].toString().toUpper();
            texts[id] = value["says"].toVariant().toStringList();
            values.append({.id = id,
                           .uses = (words.contains("read") ? Reads : 0) | (words.contains("write") ? Writes : 0) |
                                   (words.contains("writeQuietly") ? WritesQuietly : 0) |
                                   (words.contains("notify") ? Notifies : 0),
                           .bytes = texts[id].value(0).toUtf8()});
        }
        peer->offer(one["name"].toString(), one["service"].toString().toUpper(), values);
        peer->onWritten = [](const Id &value, const QByteArray &bytes) {
            CallLog::add("bluetooth", value + ' ' + QString::fromUtf8(bytes));
        };
        peer->onWatched = [peer, texts](const Id &value) {
            // A new watcher starts the texts from the beginning: three of them leave after 0, 1
            // and 2 seconds. The value's id is the key, so texts of other values run on.
            peer->m_calls.cancel(value);
            for (qsizetype i = 0; i < texts[value].size(); ++i)
                peer->m_calls.after(
                    double(i), [peer, value, text = texts[value][i]] { peer->send(value, text.toUtf8()); }, value);
        };
    }
}

void Radio::offer(const QString &name, const Id &service, const QList<Value> &values)
{
    m_strName = name;
    m_service = service;
    // Replaces the values together with their watchers, who have to watch again.
    m_values = values;
    m_bOffering = true;
    for (Radio *radio : all())
        if (radio->m_bScanning)
            radio->find();
}

Radio *Radio::linked(const Id &peer) const
{
    return m_links.contains(peer) ? at(peer) : nullptr;
}

Radio::Value *Radio::offered(const Id &value)
{
    const auto found =
        std::find_if(m_values.begin(), m_values.end(), [&](const Value &one) { return one.id == value; });
    return found == m_values.end() ? nullptr : &*found;
}

void Radio::scan(bool on, const QStringList &services)
{
    m_bScanning = on;
    m_wanted = services;
    if (!on)
        return;
    // onState comes after scan() has returned, not from within it.
    m_calls.after(0, [this] {
        notify(onState, true);
        find();
    });
}

void Radio::find()
{
    const auto tell = [this] {
        const auto radios = all();
        for (const Radio *radio : radios)
            if (m_bScanning && radio->m_bOffering && (m_wanted.isEmpty() || m_wanted.contains(radio->m_service)))
                notify(onFound, radio->m_id, radio->m_strName, radio->m_nSignal);
    };
    // Several offers within one hop lead to one search. It tells each match again, also those
    // found before, and none if the scan has been turned off meanwhile.
    m_calls.cancel("find");
    m_calls.after(kHop, tell, "find");
}

void Radio::link(const Id &peer, bool on)
{
    m_calls.after(kHop, [this, peer, on] {
        Radio *other = at(peer);
        // Taking the old link out first keeps a peer from being listed twice. Linking to an id
        // that no radio has tells onLink false; unlinking what was not linked tells nothing.
        const bool wasLinked = m_links.removeOne(peer);
        if (other && !on)
            for (Value &value : other->m_values)
                value.watchers.removeOne(m_id);
        if (other && on)
            m_links << peer;
        if (on || wasLinked)
            notify(onLink, peer, on && other);
    });
}

void Radio::explore(const Id &peer, const QStringList &services, const QStringList &values)
{
    m_calls.after(kHop, [this, peer, services, values] {
        const Radio *other = linked(peer);
        if (!other || !onContent)
            return;
        QStringList foundServices, foundValues;
        // An empty list asks for everything. If the service is not wanted, onContent still comes,
        // with both lists empty.
        if (services.isEmpty() || services.contains(other->m_service)) {
            foundServices << other->m_service;
            for (const Value &value : other->m_values)
                if (values.isEmpty() || values.contains(value.id))
                    foundValues << value.id;
        }
        notify(onContent, peer, foundServices, foundValues);
    });
}

int Radio::uses(const Id &peer, const Id &value)
{
    // Answers at once, without a hop; 0 also stands for a peer that is not linked or a value it
    // does not offer.
    Radio *other = linked(peer);
    const Value *found = other ? other->offered(value) : nullptr;
    return found ? found->uses : 0;
}

void Radio::watch(const Id &peer, const Id &value, bool on)
{
    m_calls.after(kHop, [this, peer, value, on] {
        Radio *other = linked(peer);
        Value *found = other ? other->offered(value) : nullptr;
        if (!found)
            return;
        // Watching twice adds no second entry and does not call onWatched again, which would
        // restart the texts of a peer from a file.
        const bool isNew = on && (found->uses & Notifies) && !found->watchers.contains(m_id);
        if (!on)
            found->watchers.removeOne(m_id);
        else if (isNew)
            found->watchers << m_id;
        notify(onWatch, peer, value, on && (found->uses & Notifies));
        if (isNew)
            notify(other->onWatched, value);
    });
}

void Radio::read(const Id &peer, const Id &value)
{
    m_calls.after(kHop, [this, peer, value] {
        Radio *other = linked(peer);
        const Value *found = other ? other->offered(value) : nullptr;
        if (found && (found->uses & Reads))
            notify(onValue, peer, value, found->bytes);
    });
}

void Radio::write(const Id &peer, const Id &value, const QByteArray &bytes, bool confirmed)
{
    m_calls.after(kHop, [this, peer, value, bytes, confirmed] {
        Radio *other = linked(peer);
        Value *found = other ? other->offered(value) : nullptr;
        // A confirmed write needs Writes, a quiet one WritesQuietly; having the other bit is not
        // enough. A refused write is dropped without an answer.
        if (!found || !(found->uses & (confirmed ? Writes : WritesQuietly)))
            return;
        found->bytes = bytes;
        notify(other->onWritten, value, bytes);
    });
}

void Radio::advertise(bool on, const Id &service, const QStringList &values, const QString &name)
{
    if (!on) {
        // Only find() looks at this, so links that exist go on working.
        m_bOffering = false;
        return;
    }
    QList<Value> offers;
    // The first value notifies and the others take confirmed writes: of A, B and C, A gets
    // Notifies, B and C get Writes.
    for (const Id &value : values)
        offers.append({.id = value, .uses = offers.isEmpty() ? Notifies : Writes});
    m_calls.after(0, [this, name, service, offers] {
        notify(onState, true);
        offer(name, service, offers);
    });
}

bool Radio::send(const Id &value, const QByteArray &bytes)
{
    // Of four values sent in a row the fourth is refused. m_bRefused then makes deliver() call
    // onReady as soon as the first has left the queue.
    if (m_queue.size() >= kQueue) {
        m_bRefused = true;
        return false;
    }
    m_queue.push_back({value, bytes.left(kLongest)});
    // Only the first value starts the timer; deliver() sets the next one itself while values
    // remain.
    if (m_queue.size() == 1)
        m_calls.after(kHop, [this] { deliver(); });
    return true;
}

void Radio::deliver()
{
    const Parcel parcel = m_queue.front();
    m_queue.pop_front();
    // Settled before the handlers run: if one of them calls send(), the size of the queue shows
    // correctly whether a timer is already due.
    if (!m_queue.empty())
        m_calls.after(kHop, [this] { deliver(); });
    if (Value *value = offered(parcel.value)) {
        value->bytes = parcel.bytes;
        // A copy, as a handler may change the watchers during the loop.
        const QList<Id> watchers = value->watchers;
        for (const Id &watcher : watchers)
            if (const Radio *radio = at(watcher))
                notify(radio->onValue, m_id, parcel.value, parcel.bytes);
    }
    if (std::exchange(m_bRefused, false))
        notify(onReady);
}

} // namespace plat
