#include "support/Fuzzer.h"

#include "engine/script/ScriptMessageInfo.h"
#include "platform/Program.h"
#include "support/TestForm.h"

#include <QDir>
#include <QFile>

#include <cstdio>
#include <stdexcept>

extern int scriptStepsLeft;

void Fuzzer::start(int argc, char **argv, const std::function<QByteArrayList()> &seeds)
{
    static int count = 1;
    static const plat::Program program(count, argv, false);
    TestForm::registerClasses();
    for (int i = 1; i < argc; ++i) {
        const QDir folder(argv[i]);
        if (argv[i][0] == '-' || !folder.exists() || !folder.isEmpty())
            continue;
        int number = 0;
        for (const QByteArray &seed : seeds()) {
            QFile file(folder.filePath(QString::number(number++)));
            if (file.open(QIODevice::WriteOnly))
                file.write(seed);
        }
    }
    stderr = std::fopen("/dev/null", "w"); // the log; reports go another way
}

void Fuzzer::limited(const std::function<void()> &work)
{
    scriptStepsLeft = 20000;
    try {
        work();
    } catch (const std::runtime_error &) { // no steps are left
        ScriptMessageInfo::sharedInstance()->takeAnswer();
    }
}
