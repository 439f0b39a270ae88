#pragma once

#include "MarketBench.h"
#include "launcher/VeltraViewController.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Covering.h"
#include "platform/scroll/Cell.h"
#include "platform/scroll/Table.h"
#include "store/StoreStart.h"

// The launcher home in English with its market, and a user who goes by what he sees.
struct StoreBench : MarketBench
{
    explicit StoreBench(MarketServer::Generation generation = MarketServer::Launcher) : MarketBench(generation)
    {
        plat::Device::current().language = "en";
        startStore();
        plat::Controller::setRoot(std::make_shared<VeltraViewController>());
        rest();
    }

    void rest()
    {
        settle();
        step(0.5);
        settle();
    }

    // The views of a class that are in sight, from back to front.
    template <class V> static QList<V *> shown(plat::View &in = plat::Screen::root())
    {
        QList<V *> found;
        if (auto *view = dynamic_cast<V *>(&in); view && plat::isInSight(in))
            found << view;
        for (plat::View *inside : in.views())
            found += shown<V>(*inside);
        return found;
    }
    static plat::Label *label(const QString &text)
    {
        for (plat::Label *label : shown<plat::Label>()) {
            if (label->text().trimmed() == text)
                return label;
        }
        return nullptr;
    }
    void press(const QStringList &texts)
    {
        for (const QString &text : texts) {
            if (!label(text))
                qFatal("Nothing says %s", qPrintable(text));
            tap(label(text));
            rest();
        }
    }
    void answer(int button)
    {
        plat::answer(button);
        rest();
    }
    QString noticeAfter(const QString &pressed) // which is then closed; "": there was none
    {
        press({pressed});
        const QString notice = alertText();
        if (plat::shownAlert())
            answer(0);
        return notice;
    }
    void typeInto(int field, const QString &text) // counted among those in sight
    {
        tap(shown<plat::TextBox>().at(field));
        plat::Screen::selectAll();
        type(text);
        rest();
    }
    void tapRow(int row) // of the table in front
    {
        tap(shown<plat::Table>().last()->cellAt(row));
        rest();
    }

    QList<TestServer::Request> lists() const // the requests for lists of apps
    {
        QList<TestServer::Request> all = server.requests();
        all.removeIf([](const TestServer::Request &request) { return request.value("la").isEmpty(); });
        return all;
    }
    QString sent(const QString &name) const { return lists().last().value(name); }
};
