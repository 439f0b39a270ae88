#pragma once

// Stands in for the script of the video service. Its player keeps what it was asked in `calls`.
inline constexpr char videoPlayerScript[] = R"(
    var calls = [], YT = { Player: function (element, settings) {
        var time = 0, player = this;
        ["playVideo", "pauseVideo", "nextVideo", "previousVideo"].forEach(function (name) {
            player[name] = function () { calls.push(name); };
        });
        this.seekTo = function (seconds) { time = seconds; };
        this.getCurrentTime = function () { return time; };
        this.getDuration = function () { return 90; };
        YT.options = settings.playerVars;
        settings.events.onReady({ target: this });
    } };
    onYouTubeIframeAPIReady();)";
