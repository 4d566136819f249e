"""What the cats can be dressed in: one module for each cat, one class for each dress."""
import importlib


class Dress:
    """A subclass names what is different from the bare cat; anything of a row of `CATS` may be set anew. Beside that:

    cloth, shoes, tail_rings   colours of body and paws, and a list of colours along the tail
    hood, opening              colour of a hood over head and ears, and the area that it leaves of the face
    lids                       colour of closed eyes
    fits, sinks                the head takes only this share of its room, and lies so much lower
    shows_ears, tall_ears      False under a helmet; True beside a wide hat, which must cover their inner ends
    body, front                another outline, and a layer before the head; `front` only for the cat that is never turned

    Layers are methods that paint on a `Canvas`. `coat` covers the body, in the piece's units. The others count from the
    middle of the head and stay upright with it: `behind`, `mask` (in place of the face's markings), `glasses`, which
    follow the eyes, and `hat`."""

    def on(self, cat):
        own = {name: getattr(self, name) for name in vars(type(self)) if not name.startswith('_')}
        for name, value in own.items():
            if callable(value) and name not in ('coat', 'behind', 'mask', 'glasses', 'hat', 'front'):
                raise AttributeError(f'{type(self).__name__} paints a layer that no cat has: {name}')
        return {**cat, **own}


def dresses_of(nick):
    module = importlib.import_module('wardrobe.' + nick)
    return [dress for dress in Dress.__subclasses__() if dress.__module__ == module.__name__]
