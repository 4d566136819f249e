#!/usr/bin/python3
"""Makes every sound of the game from nothing but arithmetic, and sounds.json beside them.

    make_sounds.py                 everything
    make_sounds.py Tap 03_         only files whose names contain one of the words

Needs python3-numpy, python3-scipy and vorbis-tools. The same script gives the same files.
A signal is a numpy array of samples at RATE; musical times are seconds, notes are written "f#4".
"""
import json
import re
import subprocess
import sys
import tempfile
import wave
import zlib
from dataclasses import dataclass
from functools import lru_cache, partial
from pathlib import Path

import numpy as np
from scipy.interpolate import PchipInterpolator
from scipy.signal import butter, fftconvolve, lfilter, sosfilt

RATE = 44100
HERE = Path(__file__).resolve().parent.parent / "assets" / "sound"


# ---------------------------------------------------------------- tools

def dice(*name):
    """A random generator that always rolls the same for the same name."""
    return np.random.default_rng(zlib.crc32(repr(name).encode()))


def samples(seconds):
    return int(round(seconds * RATE))


def hz(note):
    letter, sharp, octave = re.fullmatch(r"([a-g])(#?)(\d)", note).groups()
    semitone = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}[letter] + len(sharp)
    return 440.0 * 2 ** ((semitone - 9) / 12 + int(octave) - 4)


def curve(points, n):
    """A smooth line without overshoot through (time from 0 to 1, value)."""
    times, values = zip(*points)
    return PchipInterpolator(times, values)(np.clip(np.linspace(0, 1, n), times[0], times[-1]))


def softened(signal, attack=0.004, release=0.02):
    """Starts and ends at silence, in half a cosine."""
    signal = np.array(signal, dtype=float)
    up, down = samples(attack), samples(release)
    signal[:up] *= 0.5 - 0.5 * np.cos(np.pi * np.arange(up) / up)
    signal[-down:] *= 0.5 + 0.5 * np.cos(np.pi * np.arange(1, down + 1) / down)
    return signal


def prompt(signal):
    """Cuts off a hesitant start. Of the 20 ms in which a finger wants its answer, the device takes up to 12."""
    start = np.abs(signal[:samples(0.15)])
    audible = np.argmax(start > start.max() / 6)
    return softened(signal[max(audible - samples(0.004), 0):], 0.003)


def together(*parts):
    """Mixes (start in seconds, signal) or (start, signal, volume)."""
    parts = [(samples(start), signal * (volume[0] if volume else 1)) for start, signal, *volume in parts]
    mixed = np.zeros(max(start + len(signal) for start, signal in parts))
    for start, signal in parts:
        mixed[start:start + len(signal)] += signal
    return mixed


def passband(signal, low, high, order=2):
    if low:
        signal = sosfilt(butter(order, low, "high", fs=RATE, output="sos"), signal, axis=0)
    return sosfilt(butter(order, high, fs=RATE, output="sos"), signal, axis=0) if high else signal


def shaped_noise(n, gain, rng, frame=512):
    """Noise whose spectrum follows gain(frequencies, time from 0 to 1)."""
    hop = frame // 4
    window = np.hanning(frame + 1)[:-1]
    frequencies = np.fft.rfftfreq(frame, 1 / RATE)
    noise = rng.standard_normal(n + 2 * frame)
    out = np.zeros(n + 2 * frame)
    for start in range(0, n + frame, hop):
        now = min(max((start - frame / 2) / n, 0), 1)
        spectrum = np.fft.rfft(noise[start:start + frame] * window) * gain(frequencies, now)
        out[start:start + frame] += np.fft.irfft(spectrum, frame) * window
    return out[frame:frame + n] / 1.5


@lru_cache(None)
def room_echo(seconds):
    """Left and right answer of a small room with curtains and carpets."""
    n = samples(seconds)
    rng = dice("room", seconds)
    fading = 10 ** (-3 * np.arange(n) / n) * np.minimum(np.arange(n) / samples(0.012), 1)
    sides = [passband(rng.standard_normal(n) * fading, 250, 4500, 1) for _ in range(2)]
    return np.stack([side / np.sqrt(np.sum(side ** 2)) for side in sides], axis=1)


def in_room(signal, wet=0.12, seconds=0.35):
    return together((0, signal), (0, fftconvolve(signal, room_echo(seconds)[:, 0]), wet))


# ---------------------------------------------------------------- cats

# Mouth shapes: resonances in Hz of a 17 cm throat, and how far the lips are open.
MOUTHS = {
    "m": ((280, 1150, 2300, 3400, 4500), 0.0),
    "i": ((430, 1850, 2750, 3600, 4500), 0.5),
    "e": ((590, 1650, 2600, 3500, 4500), 0.75),
    "a": ((780, 1300, 2550, 3500, 4500), 1.0),
    "o": ((500, 900, 2450, 3400, 4500), 0.7),
    "u": ((400, 850, 2300, 3300, 4500), 0.25),
}


@dataclass
class Cat:
    name: str
    mood: str            # one of the seven personalities
    pitch: float         # Hz of a relaxed call
    throat: float        # cm; a longer throat sounds like a bigger cat
    pace: float          # 1 = a mew of a third of a second
    breath: float = 0.04
    rough: float = 0.0   # growl: every second swing of the voice is weaker
    wobble: float = 0.1  # semitones of vibrato
    # Its habits, which are in everything it says. By them one knows it again, more than by its pitch.
    lilt: tuple = ()     # semitones over time, added to the call's own
    roll: tuple = ()     # trill over time
    giggles: int = 0     # the call shakes so many times
    before: tuple = ()   # little sounds around the call: (seconds, semitones, mouth shapes, volume)
    after: tuple = ()


CATS = [
    # peeps everything twice
    Cat("Pip", "gentle", 960, 5.9, 0.48, breath=0.04, after=[(0.13, 4, "ieei", 0.9)]),
    # whispers, and everything is a question
    Cat("Minty", "gentle", 660, 7.2, 1.10, breath=0.30, lilt=[(0, 0), (0.55, -1), (1, 9)]),
    # rolls into every word
    Cat("Marmalade", "playful", 570, 7.8, 1.15, wobble=0.2, lilt=[(0, -5), (0.4, -3), (0.55, 2), (1, 2)],
        roll=[(0, 1), (0.4, 1), (0.5, 0), (1, 0)]),
    # growls, and is brief
    Cat("Dumpling", "grumpy", 300, 10.6, 0.85, breath=0.06, rough=0.5, lilt=[(0, 1), (1, -3)]),
    # sings like an opera star
    Cat("Duchess", "relaxed", 620, 7.4, 1.75, breath=0.02, wobble=1.5, lilt=[(0, 0), (0.4, 1), (1, 3)]),
    # giggles
    Cat("Peach", "happy", 820, 6.6, 1.15, giggles=5),
    # chatters first, as at a bird behind the window
    Cat("Patches", "playful", 740, 6.9, 0.70, before=[(0.055, 3, "ea", 0.8), (0.055, 4, "ea", 0.8), (0.055, 5, "ea", 0.8)]),
    # slinks down, and ends in a roll
    Cat("Rumba", "sly", 450, 8.3, 1.65, rough=0.12, wobble=0.3, lilt=[(0, 2), (0.5, 1), (0.7, -4), (1, -2)],
        roll=[(0, 0), (0.5, 0), (0.62, 0.9), (1, 0.9)]),
    # yawns, and sighs after it
    Cat("Sky", "relaxed", 480, 8.6, 1.40, breath=0.20, lilt=[(0, 4), (0.3, 3), (1, -4)], after=[(0.22, -8, "oum", 0.4)]),
    # creaks, and has the last word
    Cat("Lilac", "grumpy", 520, 7.0, 0.95, breath=0.05, rough=0.4, after=[(0.10, -6, "eom", 0.8)]),
    # a voice that breaks
    Cat("Rusty", "goofy", 540, 7.5, 1.25, wobble=0.5, lilt=[(0, -1), (0.36, -1), (0.42, 9), (0.62, 9), (0.68, -2), (1, -2)]),
    # hums a low note first
    Cat("Midnight", "happy", 400, 9.2, 0.95, breath=0.05, before=[(0.17, -5, "moom", 0.75)]),
]

# A call: seconds at pace 1, pitch in semitones over time, mouth shapes in even steps, trill over time.
CALLS = {
    "mew": (0.37, [(0, -3), (0.3, 1.5), (0.6, 1), (1, -5)], "mieeu", None),
    "mewl": (0.42, [(0, -1), (0.2, 2), (0.7, 0), (1, -3)], "miieeu", None),
    "meow": (0.42, [(0, -4), (0.25, 2), (0.5, 2.5), (1, -6)], "miaaou", None),
    "ask": (0.38, [(0, -4), (0.35, -1), (0.75, 3), (1, 5)], "meaae", None),
    "chirrup": (0.36, [(0, -8), (0.5, -4), (0.8, 2), (1, 3)], "mmmeei", [(0, 0.9), (0.55, 0.7), (0.75, 0), (1, 0)]),
    "grumble": (0.42, [(0, 0), (0.25, 1.5), (0.6, -0.5), (1, -4)], "mmeaoum", None),
    "hmpf": (0.30, [(0, 2), (0.3, 1), (1, -5)], "meoum", None),
    "whine": (0.46, [(0, -1), (0.2, 1), (0.55, 0), (0.8, 1.5), (1, -2)], "meaeou", None),
    "yawn": (0.46, [(0, -1), (0.25, 3), (0.6, 0), (1, -8)], "meaaaou", None),
    "settle": (0.30, [(0, 0), (0.3, 1), (1, -5)], "mmeoum", None),
    "hum": (0.34, [(0, -5), (0.4, -3), (1, -7)], "mmmmum", [(0, 0.5), (1, 0.7)]),
    "puzzled": (0.44, [(0, -2), (0.3, 0), (0.5, -3.5), (0.8, 1), (1, 5)], "meomoae", None),
    "protest": (0.44, [(0, 1), (0.15, 3), (0.45, -1), (0.7, 0.5), (1, -5)], "eaaeaou", None),
}

PICKUPS = {"gentle": "mew mewl ask", "playful": "mew meow ask", "happy": "meow mew ask", "relaxed": "meow yawn mewl",
           "sly": "meow whine yawn", "grumpy": "grumble hmpf whine", "goofy": "meow mewl ask"}


def throat_answer(frequency, resonances, lips, scale):
    """How the throat colours a frequency (complex, so that every harmonic gets its phase too)."""
    answer = 1.0
    for resonance in resonances:
        resonance = resonance * scale
        width = 150 + 0.12 * resonance
        pole = 2j * np.pi * frequency + np.pi * width
        answer = answer * ((2 * np.pi * resonance) ** 2 + (np.pi * width) ** 2) / (pole ** 2 + (2 * np.pi * resonance) ** 2)
    closed_above = 700 * scale * 12 ** lips
    return answer * (0.35 + 0.65 * lips) / np.sqrt(1 + (frequency / closed_above) ** 4)


def sing(cat, seconds, pitch, mouth, trill=None, seed=0):
    """One call: harmonics of a gliding pitch and some breath, coloured by a throat that changes its shape."""
    n = samples(seconds)
    time = np.arange(n) / RATE
    rng = dice(cat.name, seed, mouth)

    def restless(speed):
        """Small random unrest, with so many turns a second."""
        turns = rng.standard_normal(int(seconds * speed) + 2)
        return np.interp(time * speed, np.arange(len(turns)), turns)

    flutter = curve(trill, n) if trill else np.zeros(n)
    beat = np.sin(2 * np.pi * (27 * time + 0.02 * restless(12)))
    vibrato = cat.wobble * np.sin(2 * np.pi * 6.5 * time) * np.linspace(0, 1, n)
    semitones = curve(pitch, n) + vibrato + 0.12 * restless(35) + 0.7 * flutter * beat
    f0 = cat.pitch * 2 ** (semitones / 12)
    phase = 2 * np.pi * np.cumsum(f0) / RATE

    steps = np.linspace(0, 1, len(mouth))
    shapes = [MOUTHS[letter] for letter in mouth]
    resonances = [np.exp(curve(list(zip(steps, np.log([shape[0][i] for shape in shapes]))), n)) for i in range(5)]
    lips = curve(list(zip(steps, [shape[1] for shape in shapes])), n)
    scale = 17 / cat.throat

    voice = np.zeros(n)
    for k in range(1, int(11000 / f0.min()) + 1):
        audible = np.clip((12000 - k * f0) / 2000, 0, 1)
        answer = throat_answer(k * f0, resonances, lips, scale)
        voice += audible * np.abs(answer) * np.cos(k * phase + np.angle(answer)) / k ** (1.5 - 0.55 * lips)
    voice *= (1 + cat.rough * np.cos(phase / 2)) * (1 + 0.05 * restless(40)) * (1 - 0.75 * flutter * (0.5 + 0.5 * beat))

    def breath_colour(frequencies, now):
        i = min(int(now * n), n - 1)
        return np.abs(throat_answer(frequencies, [r[i] for r in resonances], lips[i], scale))

    breath = shaped_noise(n, breath_colour, rng) * (0.7 + 0.3 * np.cos(phase))
    breath *= cat.breath * np.sqrt(np.mean(voice ** 2) / np.mean(breath ** 2))
    loudness = curve([(0, 0.6), (0.18, 0.9), (0.45, 1), (0.75, 0.8), (1, 0.25)], n)
    return softened(evened(voice + breath) * loudness, 0.012, min(0.09, seconds / 4))


def evened(voice):
    """Lifts what is sung through closed lips: else a call would seem to come late."""
    window = np.hanning(min(samples(0.09), len(voice)))
    energy = fftconvolve(voice ** 2, window, "same") / fftconvolve(np.ones(len(voice)), window, "same")
    voice = voice / energy ** 0.3
    return voice / np.abs(voice).max()


def call(cat, name, seed=0, slower=1.0):
    """One of CALLS in a cat's own voice and with its habits; every seed is sung a little differently."""
    seconds, pitch, mouth, trill = CALLS[name]
    rng = dice(cat.name, name, seed)
    steps = 51
    line = curve(pitch, steps) * rng.uniform(0.85, 1.15) + rng.uniform(-0.4, 0.4)
    if cat.lilt:
        line = 0.7 * line + curve(cat.lilt, steps)
    voice = sing(cat, seconds * cat.pace * slower * rng.uniform(0.93, 1.07), list(zip(np.linspace(0, 1, steps), line)),
                 mouth, cat.roll or trill, (name, seed))
    voice *= 1 - 0.92 * np.sin(np.pi * cat.giggles * np.linspace(0, 1, len(voice))) ** 4

    def little(seconds, semitones, shapes, volume):
        arch = [(0, semitones - 1.5), (0.4, semitones + 0.5), (1, semitones - 2)]
        return volume * sing(cat, seconds, arch, shapes, None, (name, seed, semitones))

    parts = [*(little(*sound) for sound in cat.before), voice, *(little(*sound) for sound in cat.after)]
    return np.concatenate([piece for part in parts for piece in (part, np.zeros(samples(0.03)))])


def purr(cat, seconds):
    """Soft pulses, about 26 a second, slower and fuller breathing out than breathing in. A big cat's are deeper."""
    n = samples(seconds)
    rng = dice("purr", cat.name)
    small = 7.8 / cat.throat
    rate = 26 * small ** 0.6
    starts, strengths, now = [], [], 0.0
    while now < seconds - 0.5 / rate:
        breathing_out = now % 1.3 < 0.7
        starts.append(now)
        strengths.append((1.0 if breathing_out else 0.6) * rng.uniform(0.85, 1.1))
        now += (1.0 if breathing_out else 0.92) / rate * rng.uniform(0.97, 1.03)
    pulses = np.zeros(n)
    for start, strength in zip(starts, strengths):
        width = samples(rng.uniform(0.020, 0.024))
        pulses[(samples(start * seconds / now) + np.arange(width)) % n] += strength * np.hanning(width) ** 2
    rumble = np.tile(rng.standard_normal(n) * (0.06 + pulses), 2)
    chest = sum(volume * passband(rumble, middle * small * 0.8, middle * small * 1.25)
                for middle, volume in ((210, 1.0), (480, 0.8), (1000, 0.35)))
    return passband(chest, None, 1800)[n:]


# ---------------------------------------------------------------- things to strike, pluck and brush

def ringing(frequency, partials, seconds, attack=0.002):
    """A struck body: (ratio, volume, seconds until 60 dB quieter) for every partial."""
    time = np.arange(samples(seconds)) / RATE
    tone = sum(volume * 10 ** (-3 * time / fade) * np.sin(2 * np.pi * frequency * ratio * time)
               for ratio, volume, fade in partials if frequency * ratio < 15000)
    return softened(tone, attack, 0.03)


@lru_cache(None)
def marimba(frequency, hardness=0.5):
    """The bar is cut so that its first overtone lies two octaves up; yarn mallets keep it soft."""
    fade = float(np.clip(2.1 * (220 / frequency) ** 0.7, 0.45, 2.4))
    partials = [(1, 1, fade), (3.97, 0.10 + 0.22 * hardness, fade * 0.32), (9.3, 0.05 * hardness, fade * 0.12)]
    tone = ringing(frequency, partials, min(fade, 2.2), 0.0025)
    n = samples(0.03)
    mallet = passband(dice("mallet").standard_normal(n), 250, 1600) * np.exp(-np.arange(n) / samples(0.005))
    return together((0, tone), (0, softened(mallet, 0.001, 0.01), 0.10 + 0.12 * hardness))


@lru_cache(None)
def pluck(frequency, softness=0.5):
    """A nylon string plucked by a fingertip at a quarter of its length."""
    fade = float(np.clip(2.0 * (196 / frequency) ** 0.5, 0.7, 2.2))
    stiff = 6e-5
    partials = [(k * np.sqrt(1 + stiff * k * k), abs(np.sin(np.pi * k * 0.23)) / k ** (1.3 + softness),
                 fade / (1 + 0.35 * (k - 1))) for k in range(1, 20)]
    return ringing(frequency, partials, min(fade, 2.1), 0.003)


@lru_cache(None)
def bass(frequency):
    """Round, with enough overtones for the loudspeaker of a phone."""
    partials = [(1, 1, 1.7), (2, 0.55, 1.1), (3, 0.28, 0.8), (4, 0.12, 0.5), (5, 0.05, 0.35)]
    return ringing(frequency, partials, 1.7, 0.006)


@lru_cache(None)
def bell(frequency, fade=1.1):
    """A small thumb piano: clear, without the sting of metal."""
    return ringing(frequency, [(1, 1, fade), (2.0, 0.12, fade * 0.5), (5.4, 0.10, fade * 0.14)], fade, 0.002)


def wood(frequency, fade=0.09):
    return ringing(frequency, [(1, 1, fade), (2.57, 0.35, fade * 0.5), (4.9, 0.12, fade * 0.3)], fade, 0.0015)


def pat(frequency=170, seconds=0.16, seed=0):
    """A soft paw on a cushion: a low, falling thump and a puff of cloth."""
    n = samples(seconds)
    fall = frequency * (1 + 0.7 * np.exp(-np.arange(n) / samples(0.018)))
    phase = 2 * np.pi * np.cumsum(fall) / RATE
    thump = np.sin(phase) + 0.8 * np.sin(2 * phase) + 0.35 * np.sin(3 * phase)
    thump *= np.exp(-np.arange(n) / samples(seconds / 5))
    puff = passband(dice("pat", seed).standard_normal(n), 350, 1500) * np.exp(-np.arange(n) / samples(0.02))
    return softened(0.7 * thump + 1.1 * puff, 0.003, 0.03)


def swish(seconds, sweep, peak=0.5, seed=0, width=0.45):
    """Cloth or fur passing by, loudest at peak (0 to 1): a band of noise whose middle follows sweep, (time, Hz)."""
    n = samples(seconds)
    middle = curve([(when, np.log(value)) for when, value in sweep], 101)

    def colour(frequencies, now):
        return np.exp(-((np.log(np.maximum(frequencies, 20)) - middle[int(now * 100)]) / width) ** 2)

    passing = np.sin(np.pi * np.linspace(0, 1, n) ** (np.log(0.5) / np.log(peak))) ** 1.5
    return shaped_noise(n, colour, dice("swish", seed)) * passing


def pop(start=330, end=880, seconds=0.07):
    """A bubble."""
    n = samples(seconds)
    phase = 2 * np.pi * np.cumsum(np.geomspace(start, end, n)) / RATE
    return softened(np.sin(phase) * np.exp(-np.linspace(0, 3, n)), 0.004, 0.02)


def tune(instrument, notes, step, **style):
    """Notes one after the other, every step seconds; "." is a rest, "g4+b4" a chord."""
    parts = [(i * step + 0.012 * j, instrument(hz(note), **style))
             for i, chord in enumerate(notes.split()) if chord != "." for j, note in enumerate(chord.split("+"))]
    return together(*parts)


# ---------------------------------------------------------------- effects

EFFECTS = []


def effect(hook, group, volume, variations=1, **more):
    """Registers a function as the sound of a hook; with variations it is called with 0, 1, ..."""
    def register(make):
        if make.__name__ in globals():
            sys.exit(f"{hook}: there is already a function {make.__name__}, which other sounds may need")
        EFFECTS.append((hook, group, volume, variations, more, make))
        return make
    return register


@effect("defaultButtonTapSound", "windows and buttons", 0.55, keepInMemory=True)
def button_tap():
    return together((0, wood(hz("d5"), 0.10)), (0, pat(210, 0.09), 0.5),
                    (0.012, marimba(hz("d5"), 0.2)[:samples(0.22)] * np.linspace(1, 0, samples(0.22)) ** 2, 0.35))


@effect("windowInSound", "windows and buttons", 0.5)
def window_in():
    return in_room(together((0, swish(0.30, [(0, 500), (1, 1700)], 0.45), 0.9),
                            (0.003, tune(marimba, "g4 d5", 0.09, hardness=0.3), 0.45)))


@effect("windowOutSound", "windows and buttons", 0.45)
def window_out():
    return in_room(together((0, swish(0.26, [(0, 1600), (1, 450)], 0.35), 0.9),
                            (0.003, tune(marimba, "d5 g4", 0.08, hardness=0.2), 0.4)))


@effect("defaultSettingChangedSound", "windows and buttons", 0.5)
def setting_changed():
    return in_room(together((0, wood(hz("g5"), 0.06), 0.7), (0.07, wood(hz("d6"), 0.07), 0.8),
                            (0.07, marimba(hz("d5"), 0.3), 0.35)), 0.08)


@effect("hintButtonSound", "board", 0.6)
def hint():
    return in_room(together((0, pop(400, 700), 0.5), (0.05, tune(bell, "b4 e5 a5", 0.085)),
                            (0.30, bell(hz("b5"), 1.2), 0.55)), 0.2, 0.6)


@effect("levelStartStinger", "board", 0.62)
def level_start():
    """Plays while the board slides in: a blanket is spread, then an invitation that stays open."""
    return in_room(together((0, swish(0.55, [(0, 400), (0.6, 1300), (1, 700)], 0.5), 0.8), (0.42, pat(150, 0.2), 0.5),
                            (0.10, tune(marimba, "g4 b4 d5 . g5", 0.13, hardness=0.5), 0.6),
                            (0.62, tune(pluck, "g3+d4+b4", 0.1), 0.5), (0.88, marimba(hz("e5"), 0.4), 0.4)), 0.2, 0.6)


@effect("puzzleOutroSound", "board", 0.6)
def puzzle_outro():
    """Plays while the old board slides out."""
    return in_room(together((0, tune(marimba, "d5 b4 g4 d4", 0.075, hardness=0.2), 0.5),
                            (0.08, swish(0.60, [(0, 1400), (0.4, 900), (1, 350)], 0.4, 1), 1.0)), 0.15, 0.5)


@effect("genericPutdownHook", "board", 0.7, variations=3, keepInMemory=True)
def put_down(number):
    """The knock is for a phone's loudspeaker, which loses most of the cushion."""
    return together((0, pat((165, 150, 178)[number], 0.2, 1 + number)),
                    (0.004, swish(0.13, [(0, 1100), (1, 450)], 0.25, 2 + number), 0.9),
                    (0.008, wood(hz(("d5", "b4", "e5")[number]), 0.13), 0.6))


@effect("lockedPutdownHook", "board", 0.62)
def locked_put_down():
    """The same cushion, and a button that snaps shut."""
    return in_room(together((0, pat(165, 0.2, 1)), (0.05, wood(hz("b5"), 0.05), 0.45),
                            (0.085, wood(hz("g5"), 0.08), 0.6), (0.09, marimba(hz("d5"), 0.3), 0.45)), 0.08)


@effect("returnToBarHook", "board", 0.55)
def return_to_bar():
    return together((0, swish(0.22, [(0, 900), (0.4, 1500), (1, 600)], 0.28, 3), 1.0), (0.15, pat(190, 0.13, 2), 0.55))


@effect("conflictResolvedHook", "board", 0.6)
def conflict_resolved():
    """A chord that leans on its neighbour and then lies back."""
    return in_room(together((0, tune(marimba, "g4+c5", 0.1, hardness=0.2), 0.7),
                            (0.17, tune(marimba, "g4+b4", 0.1, hardness=0.3), 0.8),
                            (0.34, bell(hz("g5"), 0.8), 0.3)), 0.18, 0.5)


@effect("catComplainingLoop", "cats", 0.38, loop=True)
def complaining():
    """Somebody lies uncomfortably and mentions it: mumbling with long pauses, so that it can run for minutes. It begins
    once the cat that was just laid down has protested."""
    mumbler = Cat("Mumbler", "grumpy", 430, 8.8, 1.0, breath=0.06, rough=0.15, wobble=0.2)
    calls = [(1.5, "grumble", 1.0), (2.9, "hum", 1.0), (3.4, "hmpf", 1.0),
             (5.4, "whine", 1.1), (6.85, "hum", 1.2), (7.5, "settle", 1.0),
             (10.1, "hmpf", 1.2), (10.75, "grumble", 1.1), (12.6, "hum", 1.1), (13.3, "yawn", 1.1), (14.6, "settle", 1.1)]
    parts = [(when, call(mumbler, name, i, slower=slower), 0.8 if name == "hum" else 1.0)
             for i, (when, name, slower) in enumerate(calls)]
    return together(*parts, (15.5, np.zeros(samples(0.5))))


@effect("levelWinIntro", "win", 0.9)
def level_win():
    return in_room(together((0, tune(marimba, "d4 g4 b4 d5 g5", 0.09, hardness=0.7), 0.6),
                            (0.45, tune(pluck, "g3+d4+b4+g5", 0.1), 0.7),
                            (0.45, pat(140, 0.22), 0.5),
                            (0.72, tune(marimba, "e5+c5 . d5+b4 . g5+d5", 0.135, hardness=0.6), 0.5),
                            (1.26, tune(pluck, "g3+b3+d4+g4", 0.1), 0.7), (1.26, pat(130, 0.22), 0.5),
                            (1.30, tune(bell, "b5 d6 g6", 0.07), 0.22)), 0.25, 0.8)


@effect("resultScreenShow", "win", 0.6)
def result_screen():
    """On top of the first three beats of the win loop, in its key and tempo."""
    beat = WIN_BEAT / RATE
    return in_room(together((0, swish(0.35, [(0, 500), (1, 2200)], 0.6, 4), 0.6),
                            (beat / 2, tune(bell, "d5 g5 b5", beat / 4), 0.6),
                            (beat * 1.5, bell(hz("d6"), 1.0), 0.4)), 0.2, 0.6)


@effect("catFactHook", "win", 0.6)
def cat_fact():
    """The speech bubble, and its cat clears its throat."""
    return in_room(together((0, pop(300, 800, 0.09), 0.7), (0.10, call(Cat("Speaker", "happy", 720, 7.0, 0.85), "chirrup"), 0.5)), 0.08)


@effect("pawHitHooks", "win", 0.7, variations=4)
def paw_hit(number):
    speed = (0.20, 0.17, 0.23, 0.18)[number]
    return together((0, swish(speed, [(0, 700), (0.7, 2100 - 150 * number), (1, 1200)], 0.7, 10 + number), 1.0),
                    (speed * 0.72, pat(185 + 14 * number, 0.15, 10 + number), 0.8),
                    (speed * 0.74, wood(hz(("d5", "e5", "b4", "g5")[number]), 0.07), 0.2))


@effect("resultsNextPuzzleSound", "win", 0.6)
def next_puzzle():
    return in_room(together((0, pop(350, 700), 0.4), (0.03, tune(marimba, "d4 g4 a4 d5", 0.07, hardness=0.5), 0.7),
                            (0.24, swish(0.22, [(0, 700), (1, 2000)], 0.6, 5), 0.4)), 0.15, 0.5)


@effect("resultsScoreCountUp", "results", 0.4, maxInstances=3)
def count_up():
    return together((0, wood(hz("b5"), 0.035)), (0, pat(260, 0.05), 0.2))


@effect("resultsScoreCountUpDone", "results", 0.6)
def count_up_done():
    return in_room(together((0, tune(marimba, "d5+g5", 0.05, hardness=0.6)), (0.06, bell(hz("d6"), 0.9), 0.35)), 0.15)


@effect("errorSound", "results", 0.55)
def error():
    """Nuh-uh, with a smile."""
    return together((0, marimba(hz("d5"), 0.1)[:samples(0.16)] * np.linspace(1, 0, samples(0.16)), 1.0),
                    (0, pat(190, 0.1), 0.4),
                    (0.15, softened(marimba(hz("b4"), 0.1)[:samples(0.4)], 0.001, 0.35), 0.9), (0.15, pat(160, 0.12), 0.4))


@effect("undoSound", "results", 0.5)
def undo():
    return together((0, swish(0.16, [(0, 1700), (1, 700)], 0.4, 6), 0.8), (0.02, pop(820, 420, 0.10), 0.7))


@effect("victorySound", "results", 0.75)
def victory():
    return in_room(tune(marimba, "g4+b4 . g4+b4 d5+g5", 0.12, hardness=0.6), 0.2, 0.6)


@effect("progressionBarXpAdded", "progression", 0.4, loop=True)
def xp_loop():
    """Only for a bar set to loop; ours plays progressionBarXpAddDone for every particle."""
    ticks = [(0.02 + i * 0.1, wood(hz(note), 0.06), 1.0) for i, note in enumerate("g5 b5 d6 b5".split())]
    return together(*ticks, (0.38, np.zeros(samples(0.02))))


@effect("progressionBarXpAddDone", "progression", 0.45, maxInstances=4)
def xp_tick():
    """Up to seven in a row as the points arrive."""
    return together((0, pop(500, 900, 0.05), 0.5), (0.012, bell(hz("g5"), 0.35), 0.8),
                    (0.012, wood(hz("d6"), 0.05), 0.25))


@effect("progressionBarLevelUp", "progression", 0.7)
def bar_level_up():
    return in_room(together((0, tune(marimba, "g4 b4 d5 g5", 0.06, hardness=0.6), 0.8),
                            (0.18, tune(bell, "d6 g6", 0.08), 0.25)), 0.2, 0.6)


@effect("progressionLevelUpPopup", "progression", 0.8)
def level_up():
    return in_room(together((0, tune(pluck, "c4+e4+g4", 0.1), 0.8),
                            (0, tune(marimba, "e5 . e5 g5", 0.11, hardness=0.6), 0.6),
                            (0.44, tune(pluck, "g3+b3+d4+g4", 0.1), 0.9), (0.44, marimba(hz("d5"), 0.6), 0.6),
                            (0.44, pat(140, 0.2), 0.5),
                            (0.62, tune(bell, "b5 d6", 0.11), 0.3)), 0.22, 0.7)


@effect("progressionLevelUpPopupCelebration", "progression", 0.6)
def level_up_celebration():
    """Joins progressionLevelUpPopup on special levels: confetti, then a small choir of cats."""
    rng = dice("confetti")
    notes = rng.choice("g5 b5 d6 e6 g6".split(), 16)
    confetti = [(0.45 + 0.07 * i + rng.uniform(0, 0.04), bell(hz(str(note)), 0.5), 0.35 * (1 - i / 22))
                for i, note in enumerate(notes)]
    choir = [(0.62 + 0.05 * i, sung_note(CATS[cat], note, 0.5, "miaaei"), 0.30)
             for i, (cat, note) in enumerate(((11, "g4"), (1, "d5"), (5, "b5")))]
    return in_room(together(*confetti, *choir), 0.25, 0.8)


@effect("bonusXPMessageSound", "progression", 0.6)
def bonus_xp():
    return in_room(together((0, tune(bell, "d5 e5 g5 a5 b5 d6", 0.05), 0.6),
                            (0.3, tune(marimba, "g5+b4", 0.1, hardness=0.5), 0.5)), 0.2, 0.6)


@effect("progressionTitlePickerShow", "progression", 0.5)
def titles_show():
    return in_room(together((0, swish(0.28, [(0, 600), (1, 1500)], 0.5, 7), 0.7),
                            (0.008, tune(marimba, "g4 b4 d5", 0.06, hardness=0.2), 0.5)))


@effect("progressionTitlePickerHide", "progression", 0.45)
def titles_hide():
    return in_room(together((0, swish(0.24, [(0, 1500), (1, 500)], 0.4, 8), 0.7),
                            (0.008, tune(marimba, "d5 b4 g4", 0.055, hardness=0.2), 0.5)))


@effect("progressionTitlePickerPick", "progression", 0.55)
def title_pick():
    return in_room(together((0, wood(hz("g5"), 0.06), 0.5),
                            (0.03, tune(marimba, "b4+d5", 0.1, hardness=0.5), 0.8)), 0.1)


@effect("progressionGenderMalePicked", "progression", 0.5)
def male_picked():
    return in_room(tune(marimba, "g4 d5", 0.09, hardness=0.4), 0.1)


@effect("progressionGenderFemalePicked", "progression", 0.5)
def female_picked():
    return in_room(tune(marimba, "d5 g5", 0.09, hardness=0.4), 0.1)


@effect("carouselArrowTap", "carousel", 0.5)
def arrow_tap():
    return together((0, wood(hz("e5"), 0.08), 0.8), (0.01, swish(0.16, [(0, 800), (1, 1800)], 0.45, 9), 0.6))


@effect("carouselScrollTick", "carousel", 0.3, maxInstances=2)
def scroll_tick():
    return wood(hz("d6"), 0.05)


@effect("crownAppear", "daily", 0.65, when="the crown of a won day pops up")
def crown_appear():
    return in_room(together((0, pop(330, 880, 0.09), 0.6), (0.04, tune(bell, "d5 g5 b5 d6", 0.065), 0.6),
                            (0.235, tune(marimba, "g4+d5", 0.1, hardness=0.5), 0.5)), 0.22, 0.7)


@effect("crownDrop", "daily", 0.7, when="it flies to its day, and lands there half a second later")
def crown_drop():
    return in_room(together((0, swish(0.48, [(0, 2200), (1, 700)], 0.55, 14), 0.45),
                            (0.5, pat(170, 0.14), 0.5), (0.51, tune(bell, "g5+d6", 0.1), 0.7),
                            (0.61, tune(marimba, "b4 d5 g5", 0.07, hardness=0.5), 0.5)), 0.22, 0.7)


@effect("dcNumberIncrease", "daily", 0.55, when="the month counts one crown more")
def number_increase():
    return in_room(together((0, wood(hz("d6"), 0.05), 0.4), (0.005, tune(bell, "a5 d6", 0.07, fade=0.5), 0.7)), 0.12)


@effect("crownMoveOnMeter", "daily", 0.55, when="the crown slides along the trophy meter")
def crown_move_on_meter():
    return in_room(together((0, swish(0.7, [(0, 700), (1, 2000)], 0.75, 15), 0.3),
                            (0, tune(marimba, "g4 . a4 . b4 d5 e5 g5", 0.1, hardness=0.4))), 0.15)


@effect("trophyEarnedOnMeter", "daily", 0.7, when="the meter reaches a trophy")
def trophy_earned_on_meter():
    return in_room(together((0, pat(150, 0.18), 0.5), (0.01, tune(pluck, "g3+d4+b4", 0.1), 0.6),
                            (0.01, tune(bell, "g5+d6 b5 d6 g6", 0.085), 0.55)), 0.22, 0.7)


@effect("trophyEarned", "daily", 0.9, when="the new trophy is shown")
def trophy_earned():
    return in_room(together((0, tune(marimba, "g4 g4 g4 . b4+d5 . d5+g5", 0.11, hardness=0.7), 0.7),
                            (0.44, tune(pluck, "g3+b3+d4", 0.1), 0.7),
                            (0.66, tune(pluck, "g3+d4+b4+g5", 0.1), 0.9), (0.66, pat(135, 0.25), 0.6),
                            (0.80, tune(bell, "b5 d6 g6 . d6", 0.09), 0.25)), 0.25, 0.8)


# ---- goals

@effect("progressToast", "goals", 0.5)
def progress_toast():
    return in_room(together((0, pop(420, 760), 0.4), (0.03, tune(marimba, "b4 . d5", 0.07, hardness=0.4), 0.7)), 0.12)


@effect("goalFlip", "goals", 0.5, when="a row turns over to its next goal")
def goal_flip():
    return together((0, swish(0.22, [(0, 800), (0.5, 2000), (1, 900)], 0.5, 20), 0.8), (0.19, wood(hz("g5"), 0.06), 0.5),
                    (0.2, pat(210, 0.08), 0.3))


@effect("goalAwarded", "goals", 0.65, variations=3, when="the tick of the first, second or third goal")
def goal_awarded(number):
    """One after the other they make a chord."""
    return in_room(together((0, wood(hz("d5"), 0.05), 0.4), (0.01, tune(marimba, ("g4+b4", "b4+d5", "d5+g5")[number], 0.1), 0.7),
                            (0.05, tune(bell, ("d5 g5", "g5 b5", "b5 d6 g6")[number], 0.07), 0.5)), 0.18)


@effect("goalBonus", "goals", 0.8, when="all goals of the day are done")
def goal_bonus():
    return in_room(together((0, tune(marimba, "d4 g4 b4 . d5+g4 . g5+d5", 0.09, hardness=0.6), 0.7),
                            (0.36, tune(pluck, "c4+e4+g4", 0.1), 0.7), (0.54, tune(pluck, "g3+d4+b4+g5", 0.1), 0.9),
                            (0.54, pat(140, 0.2), 0.5), (0.66, tune(bell, "b5 d6 g6", 0.08), 0.28)), 0.22, 0.7)


@effect("newGoalsNotify", "goals", 0.55)
def new_goals():
    return in_room(together((0, swish(0.3, [(0, 600), (1, 1700)], 0.5, 21), 0.5),
                            (0.05, tune(marimba, "d5 g4 . b4 d5", 0.085, hardness=0.4), 0.7)), 0.15)


@effect("newGoalsFlyUp", "goals", 0.5, when="its tick flies to the goals button, half a second long")
def new_goals_fly_up():
    return in_room(together((0.03, swish(0.5, [(0, 600), (1, 2600)], 0.6, 22), 0.7),
                            (0.55, tune(bell, "d6 g6", 0.05, fade=0.5), 0.45)), 0.12)


# ---- weekly events

@effect("weeklyEventObjectiveHeaderIntroIn", "weekly events", 0.55)
def objective_in():
    return in_room(together((0, swish(0.4, [(0, 450), (1, 1600)], 0.55, 23), 0.8),
                            (0.16, tune(marimba, "g4 d5 . b4+g5", 0.08, hardness=0.4), 0.5)), 0.15)


@effect("weeklyEventObjectiveHeaderIntroUp", "weekly events", 0.5)
def objective_up():
    return together((0, swish(0.36, [(0, 700), (1, 2200)], 0.5, 24), 0.9), (0.3, wood(hz("d6"), 0.06), 0.3))


@effect("weeklyEventMilestoneBadgeAppear", "weekly events", 0.7)
def milestone_badge():
    return in_room(together((0, pop(300, 780, 0.09), 0.5), (0.04, tune(marimba, "d4 g4 b4 d5", 0.065, hardness=0.5), 0.6),
                            (0.28, tune(bell, "b5 d6", 0.08), 0.4)), 0.2, 0.6)


@effect("weeklyEventCompleteBadgeAppear", "weekly events", 0.85)
def complete_badge():
    return in_room(together((0, pop(280, 820, 0.09), 0.4), (0.03, tune(marimba, "d4 g4 b4 d5 . g5+b4", 0.08, hardness=0.6), 0.6),
                            (0.43, tune(pluck, "g3+d4+b4+g5", 0.1), 0.9), (0.43, pat(140, 0.22), 0.5),
                            (0.56, tune(bell, "b5 d6 g6 d6 g6", 0.09), 0.28)), 0.25, 0.8)


@effect("weeklyEventFinalConfettiFlutter", "weekly events", 0.4, when="it falls until the badge has gone")
def confetti_flutter():
    rng = dice("flutter")
    scraps = [(0.06 * i + rng.uniform(0, 0.05), swish(0.09, [(0, 1500), (1, 2600)], 0.4, 30 + i % 5), rng.uniform(0.3, 0.8))
              for i in range(40)]
    glints = [(0.25 * i + rng.uniform(0, 0.2), bell(hz(str(rng.choice("b5 d6 e6 g6".split()))), 0.5), 0.22)
              for i in range(9)]
    return in_room(together(*scraps, *glints), 0.2, 0.6)


@effect("weeklyEventBadgeMove", "weekly events", 0.5, when="the badge shrinks into its tab, 0.6 s long")
def badge_move():
    return together((0, swish(0.62, [(0, 500), (1, 2400)], 0.75, 25), 1.0), (0, tune(marimba, "g4 . a4 . b4 d5", 0.1, hardness=0.2), 0.25))


@effect("weeklyEventMilestoneBadgeLand", "weekly events", 0.6)
def milestone_badge_land():
    return in_room(together((0, pat(180, 0.14), 0.6), (0.01, tune(bell, "g5+d6", 0.07), 0.6)), 0.18)


@effect("weeklyEventCompleteBadgeLand", "weekly events", 0.7)
def complete_badge_land():
    return in_room(together((0, pat(150, 0.18), 0.6), (0.01, tune(pluck, "g3+d4+b4", 0.1), 0.6),
                            (0.02, tune(bell, "g5+d6 b5 g6", 0.08), 0.5)), 0.2, 0.6)


# ---- event map

@effect("sagaMapOpen", "event map", 0.6)
def map_open():
    """A cloth is unrolled, and the journey begins."""
    return in_room(together((0, swish(0.55, [(0, 500), (0.5, 1500), (1, 800)], 0.45, 26), 0.9), (0.5, pat(170, 0.14), 0.4),
                            (0.1, tune(pluck, "g4 b4 d5 e5", 0.11), 0.5)), 0.18, 0.5)


@effect("sagaMapUnlockMovement", "event map", 0.5)
def map_walk():
    """Four paws on the way to the next place."""
    steps = [(0.09 * i + (0.02 if i % 2 else 0), pat(230 + 25 * (i % 3), 0.07, i % 4), 0.5 + 0.04 * i) for i in range(9)]
    notes = [(0.18 * i, marimba(hz(note), 0.3), 0.28) for i, note in enumerate("g4 a4 b4 d5 e5".split())]
    return in_room(together(*steps, *notes), 0.1)


@effect("sagaMapUnlockOpen", "event map", 0.65)
def map_unlock():
    """A wooden latch, and what lies behind it."""
    return in_room(together((0, wood(hz("g5"), 0.05), 0.6), (0.09, wood(hz("b5"), 0.06), 0.7), (0.1, pat(200, 0.1), 0.4),
                            (0.17, tune(marimba, "b4 d5 g5", 0.07, hardness=0.5), 0.7)), 0.18)


@effect("sagaMapDecorationNodeUnlock", "event map", 0.6)
def decoration_unlock():
    return in_room(together((0, wood(hz("b5"), 0.05), 0.4), (0.05, swish(0.4, [(0, 500), (1, 2000)], 0.7, 27), 0.6),
                            (0.08, tune(marimba, "g4 a4 b4 d5", 0.08, hardness=0.3), 0.5)), 0.15)


@effect("sagaMapDecorationReveal", "event map", 0.7)
def decoration_reveal():
    return in_room(together((0, pop(350, 900, 0.09), 0.5), (0.01, tune(bell, "g5+b5 d6 e6 g6", 0.065), 0.6),
                            (0.02, tune(pluck, "g3+d4+b4", 0.1), 0.5)), 0.22, 0.7)


@effect("sagaMapDecorationMovement", "event map", 0.5)
def decoration_movement():
    return together((0, swish(0.3, [(0, 1200), (1, 600)], 0.5, 28), 0.5), (0.25, swish(0.5, [(0, 700), (1, 2400)], 0.5, 29), 1.0))


@effect("sagaMapDecorationCardLand", "event map", 0.6)
def decoration_land():
    return in_room(together((0, pat(175, 0.15), 0.9), (0.006, wood(hz("d5"), 0.09), 0.5),
                            (0.03, tune(marimba, "g4+d5", 0.1, hardness=0.4), 0.5)), 0.12)


@effect("sagaMapBlockerBreak", "event map", 0.7)
def blocker_break():
    """A crate gives way, without a splinter."""
    rng = dice("crate")
    boards = [(0.035 * i + rng.uniform(0, 0.025), wood(hz(str(rng.choice("g4 b4 d5 e5 g5".split()))), 0.1), 0.9 - 0.07 * i)
              for i in range(10)]
    return in_room(together((0, pat(140, 0.2), 1.0), *boards, (0.36, tune(marimba, "d5 g5", 0.08, hardness=0.4), 0.5)), 0.15)


# ---- fireworks

@effect("winningAnimationFireworksSounds", "fireworks", 0.4, variations=3, maxInstances=4)
def firework(number):
    return in_room(together((0, pop(260 + 40 * number, 140, 0.08), 0.8), (0, pat(190 + 15 * number, 0.1, number), 0.5),
                            (0.03, tune(bell, ("d6 b5", "g6 d6", "e6 b5")[number], 0.05, fade=0.5), 0.35)), 0.25, 0.6)


@effect("winningAnimationBigFireworksSounds", "fireworks", 0.6, variations=2, maxInstances=2)
def big_firework(number):
    rng = dice("firework", number)
    sparks = [(0.06 + 0.05 * i + rng.uniform(0, 0.03), bell(hz(str(rng.choice("b5 d6 e6 g6".split()))), 0.5), 0.4 - 0.03 * i)
              for i in range(12)]
    return in_room(together((0, pat(120 + 15 * number, 0.28, number), 1.0), (0, pop(240, 110, 0.12), 0.7), *sparks), 0.3, 0.8)


# ---- leagues

SCALE = "g4 a4 b4 d5 e5 g5 a5 b5 d6 e6 g6 a6".split()


@effect("hubWindowAppear", "leagues", 0.6)
def league_hub():
    return in_room(together((0, swish(0.36, [(0, 500), (1, 1800)], 0.5, 40), 0.7),
                            (0.03, tune(marimba, "g4 g4 d5+b4", 0.1, hardness=0.6), 0.6), (0.23, pat(150, 0.15), 0.4)), 0.18)


@effect("gainPointsSounds", "leagues", 0.4, variations=len(SCALE), when="each point more, by its number; then silence")
def gain_point(number):
    return together((0, wood(hz("d6"), 0.04), 0.25), (0.003, bell(hz(SCALE[number]), 0.35), 0.8))


@effect("losePointsSounds", "leagues", 0.4, variations=8, when="each point less")
def lose_point(number):
    return together((0, pat(200 - 8 * number, 0.07), 0.4), (0.003, marimba(hz(SCALE[7 - number]), 0.1)[:samples(0.3)], 0.8))


@effect("playerPassSounds", "leagues", 0.5, variations=6, when="each opponent overtaken; the last one repeats")
def pass_player(number):
    return together((0, swish(0.16, [(0, 800), (1, 1900)], 0.4, 41 + number), 0.6),
                    (0.05, marimba(hz(SCALE[number + 2]), 0.5), 0.7))


@effect("opponentsReadySound", "leagues", 0.6)
def opponents_ready():
    return in_room(together((0, tune(marimba, "d5 . d5 g5", 0.09, hardness=0.6), 0.7), (0.27, tune(bell, "d6", 0.1), 0.3)), 0.15)


@effect("resultsScreenPointsSound", "leagues", 0.55)
def results_points():
    return in_room(together((0, pop(380, 800), 0.4), (0.03, tune(bell, "b5 d6", 0.06), 0.6)), 0.15)


@effect("newTierPopupSound", "leagues", 0.85)
def new_tier():
    return in_room(together((0, tune(marimba, "g4+b4 . g4+b4 b4+d5 . d5+g5", 0.11, hardness=0.7), 0.7),
                            (0.33, tune(pluck, "c4+e4+g4", 0.1), 0.7), (0.55, tune(pluck, "g3+d4+b4+g5", 0.1), 0.9),
                            (0.55, pat(135, 0.25), 0.6), (0.7, tune(bell, "b5 d6 g6 . d6 g6", 0.085), 0.26)), 0.25, 0.8)


@effect("newTierClosePopupSound", "leagues", 0.5)
def new_tier_close():
    return in_room(together((0, swish(0.26, [(0, 1600), (1, 500)], 0.35, 47), 0.7),
                            (0.003, tune(marimba, "g5 d5 b4", 0.07, hardness=0.3), 0.5)), 0.12)


@effect("vsAnimPlayersSounds", "leagues", 0.5, variations=4, when="each player steps forward")
def versus_player(number):
    return in_room(together((0, pat(160 + 12 * number, 0.14, number), 0.7),
                            (0.01, marimba(hz(("g4", "b4", "d5", "g5")[number]), 0.6), 0.8)), 0.12)


@effect("vsAnimPlayersShrink", "leagues", 0.5)
def versus_shrink():
    return together((0, swish(0.3, [(0, 1900), (1, 600)], 0.4, 48), 0.9), (0.02, pop(760, 380, 0.12), 0.4))


# Some of what this game leaves switched off borrows a sound that would suit it.
BORROWED = {
    "defaultButtonTapSound": "sagaMapPlayfieldButton sagaMapHomeButton",
    "resultsNextPuzzleSound": "sagaMapPlayButton nextButtonPressed",
    "weeklyEventCompleteBadgeAppear": "weeklyEventCongratulationsScreen weeklyEventArrowArrivesAtFinalCheckpoint",
    "weeklyEventMilestoneBadgeAppear": "weeklyEventMileSignAppear",
    "sagaMapUnlockMovement": "weeklyEventArrowMovesFromCheckpoint",
    "weeklyEventMilestoneBadgeLand": "weeklyEventArrowArrivesAtCheckpoint",
}


# ---------------------------------------------------------------- music

BEAT = 28800      # samples: about 92 beats a minute; every bar has a whole number of samples
WIN_BEAT = 23220  # about 114: cat fact (1.58 s) and paw (2.1 s) fall on beats 4 and 5 of the win loop
SWING = 0.56      # where the second half of a beat begins

CHORDS = {  # bass note, then three strings
    "G": "g2 b3 d4 g4", "Em": "e2 b3 e4 g4", "C": "c3 c4 e4 g4", "D": "d3 a3 d4 f#4",
    "Am": "a2 c4 e4 g4", "Bm": "b2 b3 d4 f#4", "D7": "d3 c4 d4 f#4",
}

# Eight steps a bar. Strings: 1 2 3 = one of the chord's strings, x = all. Bass: r root, f fifth, o octave.
# Drums: s S shaker soft and firm, p cushion, w wood.
STRINGS = {
    "offbeat": ". . x . . . x .", "rolling": "1 2 3 2 1 2 3 2", "lazy": "x . . . . 2 3 .",
    "skipping": "x . . x . . x .", "sparse": "x . . . . . . .", "none": ". . . . . . . .",
}
BASSES = {"steady": "r . . . f . . .", "walking": "r . . r f . o .", "long": "r . . . . . . .", "late": "r . . . . . f ."}
DRUMS = {"light": "s . S . s . S .", "full": "p s S s p s S s",
         "wood": "p . w . p . w w", "brush": "s s S s s s S s", "none": ". . . . . . . ."}


@dataclass
class Track:
    """Bars are separated by |. The last bar's tune may only use its first four steps: the rest is the seam."""
    chords: str
    tune: str
    lead: object = marimba
    strings: str = "offbeat"
    bass: str = "steady"
    drums: str = "light"
    ostinato: str = ""   # a quiet low marimba on the chord's notes, written like strings
    duet: bool = False   # a second mallet on the next chord note below
    weight: int = 2


PHRASES = [
    Track("G Em C D G Em D7 G",
          "d5 . b4 . g4 . a4 b4 | b4 . . g4 e4 . g4 . | c5 . e5 . d5 . c5 . | a4 . . . . . d5 e5 |"
          "d5 . b4 . g4 . a4 b4 | b4 . . d5 e5 . d5 . | c5 . a4 . f#4 . a4 . | g4 . . . . . . ."),
    Track("G C G D G C D7 G",
          ". b4 . d5 . b4 d5 . | e5 . . c5 . . g4 . | . b4 . d5 . b4 g4 . | a4 . . . f#4 . a4 . |"
          ". b4 . d5 . b4 d5 . | e5 . g5 . e5 . c5 . | d5 . c5 . a4 . f#4 . | g4 . b4 . . . . .",
          strings="skipping", bass="walking", drums="full"),
    Track("Em C G D Em C D7 G",
          "g4 . b4 . e5 . . . | . . e5 . d5 c5 . . | b4 . d5 . g5 . . . | . . f#5 . e5 d5 . . |"
          "e5 . . d5 b4 . . . | c5 . . b4 g4 . . . | a4 . c5 . d5 . f#4 . | g4 . . . . . . .",
          strings="rolling", bass="long", drums="brush"),
    Track("C D Bm Em C D G G",
          "e4 . . . g4 . . . | f#4 . . . a4 . . . | d4 . f#4 . b4 . . . | g4 . . . . . e4 . |"
          "e4 . g4 . c5 . . . | a4 . . . f#4 . a4 . | g4 . b4 . d5 . . . | b4 . . . . . . .",
          lead=pluck, strings="none", bass="long", drums="light", ostinato="1 . 3 . 2 . 3 ."),
    Track("G Bm C G Am Bm D7 G",
          "g4 a4 b4 . d5 . b4 . | f#4 . b4 . d5 . . . | e5 . d5 . c5 . g4 . | b4 . . a4 g4 . . . |"
          "a4 b4 c5 . e5 . c5 . | b4 . d5 . f#5 . . . | f#5 . d5 . c5 . a4 . | g4 . . . . . . .",
          strings="offbeat", bass="walking", drums="wood"),
    Track("C G Am Em C G D G",
          "e5 . . . b4 . . . | d5 . . . . . g4 . | c5 . . . a4 . . . | b4 . . . . . . . |"
          "e5 . . . g5 . . . | d5 . . . b4 . . . | a4 . . d5 . . a4 . | b4 . . . . . . .",
          lead=bell, strings="lazy", bass="long", drums="none"),
    Track("G D Em C G D C G",
          "b4 . b4 c5 d5 . b4 . | a4 . . . f#4 . a4 . | g4 . g4 a4 b4 . g4 . | e4 . . . g4 . . . |"
          "b4 . b4 c5 d5 . g5 . | f#5 . . e5 d5 . a4 . | c5 . e5 . d5 . c5 . | b4 . g4 . . . . .",
          strings="skipping", bass="steady", drums="brush", duet=True),
    Track("Em Am D G Em Am D7 G",
          "e4 . g4 . b4 . a4 g4 | a4 . . . e4 . . . | f#4 . a4 . d5 . b4 a4 | b4 . . . g4 . . . |"
          "e5 . b4 . g4 . a4 b4 | c5 . . . a4 . . . | d5 . c5 . a4 . f#4 . | g4 . . . . . . .",
          lead=pluck, strings="none", bass="steady", drums="wood", ostinato=". . 1 . . . 2 3"),
    Track("G C Em D C Bm Am G",
          ". . d5 . . b4 . . | . . e5 . . c5 . . | . . g5 . . e5 . . | . . f#5 . . d5 . . |"
          "e5 . . g4 . . c5 . | d5 . . f#4 . . b4 . | c5 . . e4 . . a4 . | g4 . . . . . . .",
          strings="lazy", bass="late", drums="light", duet=True),
    Track("C C G G Am D G G",
          "g4 e4 g4 . c5 . g4 . | . . e5 . d5 . c5 . | g4 d4 g4 . b4 . g4 . | . . d5 . b4 . a4 . |"
          "e4 . a4 . c5 . e5 . | d5 . . . a4 . f#4 . | b4 . d5 . g5 . e5 . | d5 . . . . . . .",
          strings="offbeat", bass="walking", drums="full"),
    Track("Am C G D Am C D7 G",
          "c5 . . a4 . . e5 . | e5 . d5 . c5 . . . | b4 . . g4 . . d5 . | d5 . . a4 f#4 . . . |"
          "c5 . . a4 . . e5 . | g5 . e5 . c5 . . . | a4 . d5 . f#5 . a4 . | g5 . . . . . . .",
          lead=bell, strings="rolling", bass="long", drums="light"),
    Track("G Em Am D G C D7 G",
          "g4 . d5 . g4 . d5 . | g4 . b4 . e5 . . . | a4 . e5 . a4 . c5 . | f#4 . a4 . d5 . . . |"
          "g4 . d5 . g5 . d5 . | e5 . c5 . g4 . . . | f#4 . a4 . c5 . a4 . | b4 . . . . . . .",
          strings="lazy", bass="steady", drums="brush", ostinato=". . . . . 1 2 3"),
    Track("G D C G Em Bm C G",
          "d4 . g4 . b4 . . . | a4 . f#4 . d4 . . . | e4 . g4 . c5 . . . | b4 . . . . . . . |"
          "e4 . g4 . b4 . . . | d5 . b4 . f#4 . . . | g4 . e4 . c5 . e5 . | d5 . . . . . . .",
          lead=pluck, strings="sparse", bass="walking", drums="full", ostinato=". . 3 . . . 3 ."),
    Track("Am D G Em C D G G",
          "e5 . c5 . a4 . c5 . | d5 . a4 . f#4 . . . | g4 . b4 . d5 . b4 . | e5 . . . . . . . |"
          "e5 . c5 . g4 . c5 . | f#5 . d5 . a4 . . . | g5 . d5 . b4 . d5 . | g4 . . . . . . .",
          strings="rolling", bass="late", drums="brush"),
    Track("G G C C Am Am D7 G",
          "b4 . . b4 . . d5 . | b4 . g4 . . . . . | e5 . . e5 . . g5 . | e5 . c5 . . . . . |"
          "c5 . . c5 . . e5 . | c5 . a4 . . . . . | f#4 . a4 . c5 . d5 . | b4 . . . . . . .",
          lead=bell, strings="skipping", bass="steady", drums="wood"),
    Track("C Em D G Am Em D7 G",
          "g4 . . . c5 . e5 . | b4 . . . . . g4 . | a4 . . . d5 . f#5 . | d5 . . . . . b4 . |"
          "c5 . . . e5 . a5 . | g5 . . . e5 . . . | f#5 . d5 . c5 . a4 . | g4 . . . . . . .",
          strings="sparse", bass="long", drums="light", duet=True),
]

BRIDGES = [
    Track("Em C G D C D Em D",
          "e4 . . g4 . . b4 . | c5 . . . . . . . | b4 . . g4 . . d4 . | a4 . . . . . . . |"
          ". . . . . . . . | . . . . . . . . | b4 . . g4 . . e4 . | f#4 . . . . . . .",
          strings="rolling", bass="long", drums="light"),
    Track("C G Am D Am Bm C D",
          "e5 . . . . . . . | d5 . . . . . . . | c5 . e5 . . . . . | f#5 . . . . . . . |"
          "c5 . e5 . . . . . | b4 . d5 . . . . . | g4 . c5 . e5 . . . | d5 . . . . . . .",
          lead=bell, strings="none", bass="steady", drums="brush", ostinato="1 . 2 . 3 . 2 ."),
    Track("C D G Em Em Bm C D",
          "g4 . . . e4 . . . | f#4 . . . a4 . . . | b4 . . . . . . . | . . . . . . . . |"
          "e4 . . . b4 . . . | d4 . . . f#4 . . . | c4 . e4 . g4 . . . | a4 . . . . . . .",
          lead=pluck, strings="none", bass="long", drums="none", ostinato=". . 3 . . . 2 ."),
    Track("Em C G D C G Am D",
          ". . b4 . g4 . . . | . . c5 . g4 . . . | . . d5 . b4 . . . | a4 . . . . . . . |"
          ". . g4 . e5 . . . | . . g4 . d5 . . . | . . e4 . c5 . . . | a4 . . . . . . .",
          strings="skipping", bass="late", drums="wood"),
    Track("C D Em Em Em C Am D",
          ". . . . . . . . | f#5 . d5 . a4 . . . | . . . . . . . . | b5 . g5 . . . . . |"
          ". . . . . . . . | g5 . e5 . c5 . . . | . . . . . . . . | a5 . f#5 . . . . .",
          lead=bell, strings="offbeat", bass="walking", drums="full", weight=1),
    Track("C D Bm Em Am Em C D",
          "g4 . . e4 . . . . | a4 . . f#4 . . . . | f#4 . . d4 . . b4 . | g4 . . . . . . . |"
          "a4 . . c5 . . . . | g4 . . b4 . . . . | e4 . . g4 . . c5 . | d5 . . . . . . .",
          strings="lazy", bass="steady", drums="light", duet=True),
    Track("Em Bm C G C Bm Am D",
          "g5 . . . . . e5 . | f#5 . . . . . d5 . | e5 . . . . . c5 . | b4 . d5 . . . . . |"
          "e5 . . . . . c5 . | d5 . . . . . b4 . | c5 . . . . . a4 . | f#4 . a4 . . . . .",
          strings="sparse", bass="long", drums="brush", ostinato="1 2 3 2 1 2 3 2"),
]

SEAMS = {"phrase": Track("G", ". . . . . . . .", strings="lazy", bass="late", drums="light"),
         "bridge": Track("D7", ". . . . . . . .", strings="rolling", bass="walking", drums="light")}


class Stage:
    """A stereo picture that is as long as its notes need."""

    def __init__(self, bars, beat):
        self.beat = beat
        self.length = bars * 4 * beat
        self.sound = np.zeros((self.length + samples(3.5), 2))

    def step_time(self, bar, step):
        return bar * 4 * self.beat + (step // 2) * self.beat + (step % 2) * int(SWING * self.beat)

    def play(self, at, note, volume, side):
        """side: 0 = left, 1 = right"""
        at = max(int(at), 0)
        note = note[:len(self.sound) - at] * volume
        self.sound[at:at + len(note), 0] += note * np.cos(side * np.pi / 2)
        self.sound[at:at + len(note), 1] += note * np.sin(side * np.pi / 2)

    def with_room(self):
        middle = self.sound.mean(axis=1)
        sides = [fftconvolve(middle, room_echo(0.9)[:, i])[:len(middle)] for i in range(2)]
        return self.sound + 0.28 * np.stack(sides, axis=1)


def shaker(firm, seed):
    n = samples(0.09)
    grains = passband(dice("shaker", seed).standard_normal(n), 3800, 9000) * curve([(0, 0), (0.25, 1), (1, 0)], n) ** 2
    return grains * (1.0 if firm else 0.55)


def play_bar(stage, track, bar, chord, rng):
    """The accompaniment of one bar."""
    bass_note, *strings = [hz(note) for note in CHORDS[chord].split()]
    for step in range(8):
        at = stage.step_time(bar, step) + rng.integers(-130, 130)
        touch = rng.uniform(0.88, 1.08)
        string = STRINGS[track.strings].split()[step]
        if string == "x":
            for i, frequency in enumerate(strings):
                stage.play(at + i * samples(0.014), pluck(frequency, 0.7), 0.17 * touch, 0.34)
        elif string != ".":
            stage.play(at, pluck(strings[int(string) - 1], 0.7), 0.21 * touch, 0.34)
        if track.ostinato and (low := track.ostinato.split()[step]) != ".":
            stage.play(at, marimba(strings[int(low) - 1] / (2 if int(low) > 1 else 1), 0.2), 0.15 * touch, 0.62)
        ground = BASSES[track.bass].split()[step]
        if ground != ".":
            # The fifth and the octave lie above a deep root and below a high one.
            interval = {"r": 1, "f": 1.5, "o": 2}[ground] / (2 if bass_note > 100 and ground != "r" else 1)
            stage.play(at, bass(bass_note * interval), (0.30 if ground == "r" else 0.22) * touch, 0.5)
        drum = DRUMS[track.drums].split()[step]
        if drum in "sS":
            stage.play(at, shaker(drum == "S", int(rng.integers(8))), 0.085 * touch, 0.68)
        elif drum == "p":
            stage.play(at, pat(105, 0.2), 0.13 * touch, 0.45)
        elif drum == "w":
            stage.play(at, wood(hz("e5"), 0.05), 0.05 * touch, 0.74)


def play_tune(stage, track, rng):
    chords = track.chords.split()
    for bar, steps in enumerate(track.tune.split("|")):
        for step, note in enumerate(steps.split()):
            if note == ".":
                continue
            at = stage.step_time(bar, step) + rng.integers(-90, 90)
            touch = rng.uniform(0.85, 1.05) * (1.0 if step % 2 == 0 else 0.82)
            volume = {marimba: 0.34, pluck: 0.42, bell: 0.36}[track.lead]
            stage.play(at, track.lead(hz(note)), volume * touch, 0.56)
            if track.duet:
                below = [hz(name) * octave for name in CHORDS[chords[bar]].split()[1:] for octave in (0.5, 1, 2)]
                second = max(frequency for frequency in below if frequency < hz(note) / 1.15)
                stage.play(at + samples(0.008), track.lead(second), volume * 0.5 * touch, 0.44)


@lru_cache(None)
def seam(kind):
    """The last bar's accompaniment, the same in every track of a kind, and what still rings after it."""
    stage = Stage(1, BEAT)
    play_bar(stage, SEAMS[kind], 0, SEAMS[kind].chords, dice("seam", kind))
    sound = 0.72 * stage.with_room()
    return sound[:stage.length], softened_end(sound[stage.length:], 0.5)


def softened_end(sound, seconds):
    n = samples(seconds)
    sound = sound.copy()
    sound[-n:] *= (0.5 + 0.5 * np.cos(np.pi * np.arange(1, n + 1) / n))[:, None]
    return sound


def compose(kind, number):
    """One track. It begins with the ringing of the other kind's seam, so that any order joins without a gap."""
    track = (PHRASES if kind == "phrase" else BRIDGES)[number]
    chords = track.chords.split()
    stage = Stage(len(chords), BEAT)
    rng = dice(kind, number)
    for bar, chord in enumerate(chords[:-1]):
        play_bar(stage, track, bar, chord, rng)
    play_tune(stage, track, rng)
    sound = softened_end(stage.with_room()[:stage.length], 0.45)
    sound *= 10 ** ((MUSIC_LEVEL - average_loudness(sound)) / 20)
    last_bar, _ = seam(kind)
    _, ringing_on = seam("bridge" if kind == "phrase" else "phrase")
    sound[-len(last_bar):] += last_bar
    sound[:len(ringing_on)] += ringing_on
    return sound


def fold(sound, length):
    """Lays what rings after length over the start: the sound runs round."""
    folded = np.array(sound[:length])
    rest = sound[length:]
    folded[:len(rest)] += rest
    return folded


def sung_note(cat, note, seconds, mouth="mieeu"):
    """A cat that holds a note (it slides in from below and tires a little at the end)."""
    offset = 12 * np.log2(hz(note) / cat.pitch)
    return sing(cat, seconds, [(0, offset - 3), (0.22, offset), (0.8, offset), (1, offset - 1.5)], mouth, None, note)


def win_loop(cats):
    """Eight happy bars; with cats, three of them sing along."""
    track = Track("G C G D Em C D7 G",
                  "g4 . b4 . d5 . b4 . | c5 . e5 . . g4 c5 . | b4 . d5 . g5 . d5 . | a4 . d5 . . . . . |"
                  "g4 . b4 . e5 . b4 . | c5 . e5 . g5 . e5 . | d5 . c5 . a4 . f#4 . | g4 . b4 . g4 . . .",
                  strings="skipping", bass="walking", drums="full", duet=True)
    stage = Stage(8, WIN_BEAT)
    rng = dice("win")
    for bar, chord in enumerate(track.chords.split()):
        play_bar(stage, track, bar, chord, rng)
    play_tune(stage, track, rng)
    if cats:
        songs = [(5, 0.3, ". . b5 . | . . . . | . . b5 . | a5 a5 . . | . . b5 . | . . . . | . . a5 . | g5 . g5 ."),
                 (1, 0.7, ". . d5 . | . . e5 . | . . d5 . | f#5 f#5 . . | . . e5 . | . . g5 . | . . f#5 . | d5 . d5 ."),
                 (11, 0.5, ". . g4 . | . . g4 . | . . g4 . | a4 a4 . . | . . g4 . | . . g4 . | . . c4 . | b4 . b4 .")]
        for cat, side, song in songs:
            for beat, note in enumerate(song.replace("|", "").split()):
                if note != ".":
                    voice = sung_note(CATS[cat], note, 0.34, "miaeu")
                    stage.play(beat * WIN_BEAT, voice / np.abs(voice).max(), 0.2, side)
    return fold(stage.with_room(), stage.length).mean(axis=1)


@effect("levelWinLoopCats", "win", 0.48, loop=True)
def win_loop_cats():
    return win_loop(cats=True)


@effect("levelWinLoopBlocks", "win", 0.48, loop=True)
def win_loop_blocks():
    return win_loop(cats=False)


# ---------------------------------------------------------------- writing

EFFECT_LEVEL = -18.0  # loudness of the loudest fifth of a second of every effect
MUSIC_LEVEL = -23.0   # average loudness of every track
CEILING = 0.7
VOICE_SETTINGS = {"pickup": {"keepInMemory": True}}


def as_heard(sound):
    """K-weighted energy of every sample (ITU-R BS.1770, its two filters recomputed for 44.1 kHz)."""
    sound = sound if sound.ndim == 2 else sound[:, None]
    head = lfilter([1.5308412300, -2.6509799951, 1.1690790799], [1, -1.6636551132, 0.7125954280], sound, axis=0)
    ear = lfilter([1, -2, 1], [1, -1.9891696736, 0.9891990357], head, axis=0)
    return np.sum(ear ** 2, axis=1)


def decibels(energy):
    return -0.691 + 10 * np.log10(energy + 1e-12)


def loudness(sound):
    """Of the loudest fifth of a second."""
    window = samples(0.2)
    energy = np.cumsum(np.concatenate([np.zeros(1), as_heard(sound), np.zeros(window)]))
    return decibels(np.max(energy[window:] - energy[:-window]) / window)


def average_loudness(sound):
    return decibels(np.mean(as_heard(sound)))


def levelled(signal, loop):
    """Common loudness, no rumble, soft ends. A loop keeps its ends, for they meet."""
    if not loop:
        signal = passband(signal, 60, None, 1)
        loud = np.flatnonzero(np.abs(signal) > 0.003 * np.abs(signal).max())
        signal = softened(signal[:loud[-1] + samples(0.06)], 0.002, min(0.06, len(signal) / RATE / 3))
        signal = np.concatenate([np.zeros(samples(0.002)), signal])  # the codec blurs a hard start over its first samples
    signal = signal * 10 ** ((EFFECT_LEVEL - loudness(signal)) / 20)
    return signal * min(1, CEILING / np.abs(signal).max())


def write(name, sound):
    """Writes name.ogg."""
    path = HERE / f"{name}.ogg"
    path.parent.mkdir(exist_ok=True)
    channels = 1 if sound.ndim == 1 else 2
    with tempfile.NamedTemporaryFile(suffix=".wav") as temporary:
        with wave.open(temporary.name, "wb") as file:
            file.setparams((channels, 2, RATE, 0, "NONE", ""))
            file.writeframes(np.round(np.clip(sound, -1, 1) * 32767).astype("<i2").tobytes())
        serial = str(zlib.crc32(name.encode()) % 2 ** 31)  # else oggenc draws one, and no two runs are alike
        subprocess.run(["oggenc", "-Q", "-q", "3", "-s", serial, "-o", path, temporary.name], check=True)


def all_sounds():
    """Every file once: (name, function that makes it, what sounds.json says about it)."""
    for hook, group, volume, variations, more, make in EFFECTS:
        for number in range(variations):
            name = f"effects/{hook}" + (f"_{number + 1}" if variations > 1 else "")
            yield name, (lambda make=make, number=number, variations=variations, more=more:
                         levelled(make(number) if variations > 1 else make(), more.get("loop"))), \
                dict(hook=hook, group=group, volume=volume, **more)
    for index, cat in enumerate(CATS):
        for kind, hook, volume, makers in repertoire(cat):
            for number, make in enumerate(makers):
                yield f"voices/{index:02}_{kind}_{number + 1}", (lambda make=make: levelled(in_room(make(), 0.07), False)), \
                    dict(hook=hook, group="cats", cat=index, volume=volume, **VOICE_SETTINGS.get(kind, {}))
    for kind, tracks in (("phrase", PHRASES), ("bridge", BRIDGES)):
        for number, track in enumerate(tracks):
            yield f"music/{kind}_{number + 1:02}", (lambda kind=kind, number=number: compose(kind, number)), \
                dict(group="music", kind=kind, weight=track.weight)


def repertoire(cat):
    """All that one cat says: (kind, hook, volume, a function for each variation)."""
    def calls(names):
        return [partial(call, cat, name) for name in names.split()]

    yield "pickup", cat.mood + "Pickup", 0.65, [partial(lifted, cat, name) for name in PICKUPS[cat.mood].split()]
    yield "putdown", cat.mood + "Putdown", 0.55, [*calls("settle"), partial(contented, cat)]
    yield "invalid", "invalidPutdown", 0.62, calls("puzzled protest")


def lifted(cat, name):
    return prompt(call(cat, name))


def contented(cat):
    """A hum that turns into a purr."""
    hum = call(cat, "hum")
    purring = softened(purr(cat, 1.1), 0.12, 0.4)
    return together((0, hum), (len(hum) / RATE * 0.7, purring / np.abs(purring).max(), 1.1))


# What is heard on every board is decoded once, not in every frame that starts it.
KEPT_IN_MEMORY = """windowInSound windowOutSound hintButtonSound levelStartStinger puzzleOutroSound lockedPutdownHook
    returnToBarHook conflictResolvedHook catComplainingLoop invalidPutdown levelWinIntro resultScreenShow
    pawHitHooks resultsNextPuzzleSound progressionBarXpAddDone""".split()


def describe():
    """sounds.json: hooks with their files, then the music."""
    hooks, music = {}, {"phrase": [], "bridge": []}
    for name, _, about in all_sounds():
        file = {"file": f"{name}.ogg"}
        if about["group"] == "music":
            music[about["kind"]].append({**file, "volume": 0.6, "weight": about["weight"]})
            continue
        if about["hook"] in KEPT_IN_MEMORY:
            about = {**about, "keepInMemory": True}
        told = {key: about[key] for key in ("group", "volume", "maxInstances", "keepInMemory", "when") if key in about}
        hook = hooks.setdefault(about["hook"], told)
        if "cat" in about:
            file["cat"] = about["cat"]
        hook.setdefault("files", []).append(file)
    for source, borrowers in BORROWED.items():
        for borrower in borrowers.split():
            hooks[borrower] = {"group": "switched off", "sameAs": source}
    return {"hooks": hooks, "shouldProgressionBarXpAddedLoop": False,
            "music": {"crossFadeTime": 0, "phrases": music["phrase"], "bridges": music["bridge"]}}


def as_text(value, indent=""):
    """JSON with everything on one line that fits there."""
    line = json.dumps(value)
    if len(line) < 130 or not isinstance(value, (dict, list)):
        return line
    deeper = indent + "  "
    if isinstance(value, list):
        return "[\n" + ",\n".join(deeper + as_text(item, deeper) for item in value) + f"\n{indent}]"
    return "{\n" + ",\n".join(f'{deeper}"{key}": {as_text(item, deeper)}' for key, item in value.items()) + f"\n{indent}}}"


def main(words):
    for word in words:
        if not any(word in name for name, _, _ in all_sounds()):
            sys.exit(f"No sound has {word} in its name")
    for name, make, _ in all_sounds():
        if not words or any(word in name for word in words):
            write(name, make())
    (HERE / "sounds.json").write_text(as_text(describe()) + "\n")


if __name__ == "__main__":
    main(sys.argv[1:])
